import type { Locator, Page } from '@playwright/test'
import { signIn } from '../../backend/demo/users'
import { expect, test, untilStarted } from '../world'

const homeCard = (phone: Page) => phone.getByRole('button', { name: '智能制造' })

test('two tabs that are reloaded at once share one token refresh and both stay signed in', async ({ openAs }) => {
  const first = await openAs('顾明远')
  await expect(homeCard(first)).toBeVisible()
  const second = await first.context().newPage()
  await untilStarted(second, () => second.goto(first.url()))

  // The refresh is held back until both tabs have read the same stored token.
  let release = () => {}
  const released = new Promise<void>((resolve) => { release = resolve })
  await first.context().route('**/refreshToken', route => released.then(() => route.continue()))
  const tabs = [first, second]
  const started = tabs.map(tab => tab.waitForResponse('**/im/system/config', { timeout: 30_000 }))
  await Promise.all(tabs.map(tab => tab.reload()))
  for (const tab of tabs) await expect(homeCard(tab)).toBeVisible()
  release()

  await Promise.all(started)
  for (const tab of tabs) await expect(tab.getByRole('button', { name: '个人信息' })).toBeVisible()
})

test('a tab in which somebody else was signed in becomes that of whoever has signed in since in another', async ({ openAs, backend }) => {
  const first = await openAs('顾明远', 'pages/personal-center/personal-center')
  await expect(first.getByText('138****0001')).toBeVisible()
  const second = await first.context().newPage()
  await second.goto('/static/sample/site-plan.png')
  await second.evaluate(login => localStorage.setItem('loginInfo', JSON.stringify(login)), await signIn(backend, '林嘉树'))
  await expect(first.getByText('138****0003')).toBeVisible()
})

test('a tab whose version of the app is gone from the server asks to be refreshed', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await phone.route('**/assets/**', route => route.fulfill({ status: 404 }))
  await phone.getByRole('button', { name: '个人信息' }).click()
  await phone.getByText('DID名片').click()
  await expect(phone.getByText('应用已更新，请刷新页面')).toBeVisible()
})

test('a user whose storage is full stays signed in', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await expect(phone.getByRole('button', { name: '个人信息' })).toBeVisible()
  await phone.addInitScript(() => {
    Storage.prototype.setItem = () => { throw new DOMException('full', 'QuotaExceededError') }
  })
  await phone.reload()
  await expect(phone.getByRole('button', { name: '个人信息' })).toBeVisible()
})

test('the app starts although its storage is blocked', async ({ page }) => {
  await page.addInitScript(() => {
    Object.defineProperty(window, 'localStorage', { get() { throw new DOMException('blocked', 'SecurityError') } })
  })
  await page.goto('/#/pages/login/login')
  await expect(page.getByText('验证码快捷登录')).toBeVisible()
})

test('the back key closes the scanner and nothing else', async ({ openAs }) => {
  const phone = await openAs('顾明远', 'pages/no-internet/no-internet')
  const scanAgain = phone.getByRole('button', { name: '重新扫描' })
  const scanner = phone.getByRole('dialog', { name: '扫一扫' })
  async function openScanner() {
    await scanAgain.tap()
    // While the browser is slow to refuse the camera, the permission's explanation lies on top and would take the key.
    await expect(scanner.getByText('无法使用摄像头')).toBeVisible()
    await phone.waitForFunction(() => history.state.place === 1)
  }
  await openScanner()
  await phone.goBack()
  await expect(scanner).toBeHidden()
  await expect(scanAgain).toBeVisible()

  // A scanner that is closed by its button leaves no entry behind that would swallow the next back key.
  await openScanner()
  await scanner.getByRole('button').first().tap()
  await phone.waitForFunction(() => history.state.place === 0)
})

test.describe('on a computer', () => {
  test.use({ hasTouch: false, isMobile: false })

  async function dragLeft(target: Locator) {
    await target.hover()
    const { mouse } = target.page()
    const { x, y, width, height } = (await target.boundingBox())!
    await mouse.move(x + width - 20, y + height / 2)
    await mouse.down()
    await mouse.move(x + width - 170, y + height / 2, { steps: 5 })
    await mouse.up()
  }

  test('the mouse swipes the home cards and a chat row, and the keyboard opens the chat', async ({ openAs }) => {
    const computer = await openAs('顾明远')
    await dragLeft(homeCard(computer))
    await expect(computer.getByRole('listitem').nth(1)).toBeInViewport({ ratio: 0.99 })

    await computer.getByRole('button', { name: '消息', exact: true }).click()
    const name = computer.getByRole('button', { name: '周雅宁' })
    const row = computer.locator('.van-swipe-cell').filter({ has: name })
    await dragLeft(row)
    await row.getByRole('button', { name: '置顶该聊天' }).click()
    await expect(computer.getByRole('article').first()).toContainText('周雅宁')

    await name.press('Enter')
    await expect(computer.getByRole('heading', { name: '周雅宁', level: 1 })).toBeVisible()
  })
})
