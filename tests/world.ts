import { test as base, type Browser, type Page } from '@playwright/test'
import { startServer } from '../backend/server'
import { signIn } from '../backend/users/seed'
import { serveBuilt } from '../backend/core/web'
import type { PagePath } from '../src/pages'

type Backend = Awaited<ReturnType<typeof startServer>>

interface Fixtures {
  /** The back end with a fresh world, and what a test may look up or change in it. */
  backend: Backend
  /** Opens the app as a person who is signed in, on a phone of their own. */
  openAs: (name: string, path?: PagePath, query?: Record<string, string | number>) => Promise<Page>
}

async function newPhone(browser: Browser, url: string, stored: Record<string, unknown>): Promise<Page> {
  const context = await browser.newContext({ baseURL: url })
  await context.addInitScript((records) => {
    // Once: what the app changes later must stand.
    if (localStorage.getItem('isNoFirstLogin')) return
    for (const [key, value] of Object.entries(records)) localStorage.setItem(key, JSON.stringify(value))
  }, stored)
  return context.newPage()
}

export const test = base.extend<Fixtures>({

  backend: async ({}, use) => {
    const backend = await startServer({ port: 0, serveWeb: () => serveBuilt() })
    await use(backend)
    await backend.close()
  },
  baseURL: async ({ backend }, use) => {
    await use(backend.url)
  },
  openAs: async ({ backend, browser }, use) => {
    const phones: Page[] = []
    await use(async (name, path = 'pages/home/index', query = {}) => {
      const phone = await newPhone(browser, backend.url, { loginInfo: await signIn(backend, name), isNoFirstLogin: true })
      phones.push(phone)
      const values = new URLSearchParams(Object.entries(query).map(([key, value]) => [key, String(value)])).toString()
      await phone.goto(`/#/${path}${values && `?${values}`}`)
      return phone
    })
    for (const phone of phones) await phone.context().close()
  },
})

export { expect } from '@playwright/test'
