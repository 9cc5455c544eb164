import { expect, type Locator, type Page } from '@playwright/test'
import { signIn } from '../../backend/demo/users'
import { galleryFolder } from '../../scripts/build.js'
import { startBackend, test as base } from '../world'

interface Fixtures {
  /** Opens a component's demo, or without a name the list of all, with a person signed in if it talks to the back end. An error in the console fails the test. */
  openDemo: (name: string, person?: string) => Promise<Page>
}

export const test = base.extend<Fixtures>({
  backend: async ({}, use) => {
    const backend = await startBackend(galleryFolder)
    await use(backend)
    await backend.close()
  },
  openDemo: async ({ page, backend }, use) => {
    const errors: string[] = []
    page.on('console', message => message.type() === 'error' && errors.push(`${message.text()} (${message.location().url})`))
    page.on('pageerror', error => errors.push(error.message))

    await use(async (name, person) => {
      if (person) await page.addInitScript(text => localStorage.setItem('loginInfo', text), JSON.stringify(await signIn(backend, person)))
      await page.goto(`/gallery/index.html#/${name}`)
      await page.locator(name ? `[data-demo="${name}"]` : 'main.page').waitFor()
      return page
    })
    expect(errors).toEqual([])
  },
})

/** Simulates a vertical swipe that is released while the finger still moves. */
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
