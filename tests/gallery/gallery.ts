import { expect, test as base, type Locator, type Page } from '@playwright/test'
import { signIn } from '../../backend/users/seed'
import { startServer } from '../../backend/server'

interface Fixtures {
  /** Opens a component's demo, with a person signed in if it talks to the back end. An error in the console fails the test. */
  openDemo: (name: string, person?: string) => Promise<Page>
}

export const test = base.extend<Fixtures>({
  openDemo: async ({ page }, use) => {
    const errors: string[] = []
    page.on('console', message => message.type() === 'error' && errors.push(message.text()))
    page.on('pageerror', error => errors.push(error.message))
    let backend: Awaited<ReturnType<typeof startServer>> | undefined

    await use(async (name, person) => {
      if (person) {
        const { url } = backend = await startServer({ port: 0 })
        await page.addInitScript(text => localStorage.setItem('loginInfo', text), JSON.stringify(await signIn(backend, person)))
        await page.route('/v1-zanth/**', (route) => {
          const { pathname, search } = new URL(route.request().url())
          return route.continue({ url: url + pathname + search })
        })
      }
      await page.goto(`/gallery/index.html#/${name}`)
      return page
    })
    await backend?.close()
    expect(errors).toEqual([])
  },
})

/** A finger that pulls something up or down and lets go while it moves. */
export async function swipe(target: Locator, distance: number): Promise<void> {
  const { x, y, width, height } = (await target.boundingBox())!
  const client = await target.page().context().newCDPSession(target.page())
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', moved: number) => client.send('Input.dispatchTouchEvent', {
    type,
    touchPoints: type === 'touchEnd' ? [] : [{ x: x + width / 2, y: y + height / 2 + moved }],
  })
  await touch('touchStart', 0)
  for (let step = 1; step <= 5; step++) await touch('touchMove', distance * step / 5)
  await touch('touchEnd', distance)
}

export { expect }
