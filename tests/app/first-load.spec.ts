import { readdirSync, readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { signIn } from '../../backend/demo/users'
import { expect, newPhone, test } from '../world'

const packedKilobytes = (paths: string[]) => paths.reduce((sum, path) => sum + gzipSync(readFileSync(`dist${path}`)).length, 0) / 1000

test('the way to the sign-in loads at most 70 KB of script and 25 KB of style', async ({ page }) => {
  const loaded: string[] = []
  page.on('request', request => loaded.push(new URL(request.url()).pathname))
  await page.addInitScript(() => localStorage.setItem('isNoFirstLogin', 'true'))
  await page.goto('/')
  await expect(page.getByPlaceholder('请输入手机号')).toBeVisible()

  expect(packedKilobytes(loaded.filter(path => path.endsWith('.js')))).toBeLessThanOrEqual(70)
  expect(packedKilobytes(loaded.filter(path => path.endsWith('.css')))).toBeLessThanOrEqual(25)
})

for (const path of ['guide-page/guide-page', 'login']) {
  test(`styles/first.css names every component of ${path}`, async ({ page }) => {
    await page.goto(`/?system=ios#/pages/login/${path}`, { waitUntil: 'networkidle' })
    const readStyles = () => page.evaluate(() => [...document.querySelectorAll('body *')].map((element) => {
      for (const animation of element.getAnimations()) animation.finish()
      const style = getComputedStyle(element)
      const values = [...style].filter(name => !name.startsWith('--')).map(name => style.getPropertyValue(name))
      return { element: `${element.tagName} ${element.className}`, values: values.join() }
    }))
    const before = await readStyles()

    const wholeSheet = readdirSync('dist/assets').find(file => /^all-.*\.css$/.test(file))
    await page.addStyleTag({ url: `/assets/${wholeSheet}` })
    const changed = (await readStyles()).filter(({ values }, i) => values !== before[i]!.values)
    expect(changed.map(({ element }) => element)).toEqual([])
  })
}

test('a filter drops below its bar when its page is the first to load', async ({ openAs }) => {
  const phone = await openAs('顾明远', 'pages/leilan/trading-opportunities/trading-opportunities')
  await phone.getByRole('button', { name: '所在区域' }).tap()
  await phone.getByRole('menu').getByRole('button', { name: '全部' }).click({ trial: true })
  const [bar, panel] = [await phone.getByRole('button', { name: '所在区域' }).boundingBox(), await phone.getByRole('menu').boundingBox()]
  expect(panel!.y).toBeCloseTo(bar!.y + bar!.height, 0)
})

test('a signed-in start shows the home page with one more wave of script', async ({ backend, browser }) => {
  const phone = await newPhone(browser, backend.url, await signIn(backend, '顾明远'))
  // Every other script stays unanswered.
  await phone.route(/\/assets\/(?!index-|laterPages-|signed-in-|rolldown-runtime-).*\.js$/, () => {})
  await phone.goto('/')
  await expect(phone.getByText('活力值')).toBeVisible()
  await phone.context().close()
})
