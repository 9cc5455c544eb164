import type { Page } from '@playwright/test'
import { signIn } from '../../backend/demo/users'
import type { PagePath } from '../../src/pages'
import { expect, newPhone, test as base } from '../world'
import { findFaults } from './screen'
import { WatchedPhone } from './watchedPhone'

interface Watched {
  phone: Page
  /** Fails on any fault of the screen, and leaves its picture in `screenshots/`. */
  look: (step: string) => Promise<void>
}

/** A journey that is held to the rules of the page samples: an error or a refused call fails it. */
export const test = base.extend<{ watchAs: (name: string, path: PagePath, picture: string) => Promise<Watched> }>({
  watchAs: async ({ backend, browser }, use) => {
    const phones: WatchedPhone[] = []
    await use(async (name, path, picture) => {
      const watched = new WatchedPhone(await newPhone(browser, backend.url, await signIn(backend, name)))
      phones.push(watched)
      await watched.start()
      await watched.open({ path }, {})
      return {
        phone: watched.page,
        async look(step) {
          await watched.settle()
          await expect.poll(() => findFaults(watched.page, false), 'faults on the screen').toEqual([])
          await watched.page.screenshot({ path: `screenshots/${picture.replaceAll(' ', '-')}~${step}.png`, animations: 'disabled' })
        },
      }
    })
    const faults = phones.flatMap(({ errors, refusals }) => [...errors, ...refusals])
    for (const { page } of phones) await page.context().close()
    expect(faults, 'errors and refused calls').toEqual([])
  },
})

/** The page that a tap must lead to, with a part of its query, words on it, and the space that must be the current one. */
export interface Opened { path: PagePath, query?: object, shows: string | RegExp, spaceId?: number }

export async function expectOpened(phone: Page, { path, query = {}, shows, spaceId }: Opened): Promise<void> {
  await expect(phone).toHaveURL(({ hash }) => hash.split('?')[0] === `#/${path}`)
  const given = Object.fromEntries(new URLSearchParams(phone.url().split('?')[1]))
  expect(given).toMatchObject(Object.fromEntries(Object.entries(query).map(([name, value]) => [name, String(value)])))
  await expect(phone.locator('.page:visible').last()).toContainText(shows)
  if (spaceId) await expect.poll(() => phone.evaluate(() => localStorage.getItem('current-space-data'))).toMatch(new RegExp(`\\bid\\W+${spaceId}`))
}

export { expect }
