import { test as base, type Browser, type Page } from '@playwright/test'
import { serveBuilt } from '../backend/core/web'
import { startServer, type Backend } from '../backend/server'
import { signIn } from '../backend/users/seed'
import type { LoginInfo } from '../src/common/login'
import type { PagePath } from '../src/pages'
import { addLag } from './lag'

interface Fixtures {
  /** The back end with a fresh world, and what a test may look up or change in it. */
  backend: Backend
  /** Opens the app as a person who is signed in, on a phone of their own. */
  openAs: (name: string, path?: PagePath, query?: object) => Promise<Page>
  /** The same, by a link that starts the app. Loading the app twice instead would let the first start's token refresh overtake the second's. */
  launchAs: (name: string, link: string) => Promise<Page>
}

/** A fresh world that serves a built folder. Packing the files anew for each phone would only cost time. */
export async function startBackend(folder?: string): Promise<Backend> {
  const serve = serveBuilt(folder)
  const backend = await startServer({
    port: 0,
    serveWeb: () => (request, response) => {
      delete request.headers['accept-encoding']
      serve(request, response)
    },
  })
  if (process.env.LAG) addLag(backend.server.server, Number(process.env.LAG))
  return backend
}

export function addressOf(path: PagePath, query: object = {}): string {
  const given = Object.entries(query).filter(([, value]) => value != null)
  const text = new URLSearchParams(given.map(([name, value]) => [name, String(value)])).toString()
  return `/#/${path}${text && `?${text}`}`
}

/** The browser hands over file choosers only some time after the first listener is added, and a quick tap would beat that. */
const catchFileChoosers = (phone: Page) => phone.on('filechooser', () => {})

/** A phone that has seen the guide, and is signed in if it gets a login. */
export async function newPhone(browser: Browser, url: string, loginInfo?: LoginInfo): Promise<Page> {
  const context = await browser.newContext({ baseURL: url })
  await context.addInitScript((login) => {
    // The script runs at every load, and must not undo what the app has stored since the first.
    if (localStorage.getItem('isNoFirstLogin')) return
    localStorage.setItem('isNoFirstLogin', 'true')
    if (login) localStorage.setItem('loginInfo', JSON.stringify(login))
  }, loginInfo)
  return catchFileChoosers(await context.newPage())
}

export const test = base.extend<Fixtures>({
  backend: async ({}, use) => {
    const backend = await startBackend()
    await use(backend)
    await backend.close()
  },
  baseURL: async ({ backend }, use) => {
    await use(backend.url)
  },
  page: async ({ page }, use) => {
    await use(catchFileChoosers(page))
  },
  openAs: async ({ backend, browser }, use) => {
    const phones: Page[] = []
    await use(async (name, path = 'pages/home/index', query) => {
      const phone = await newPhone(browser, backend.url, await signIn(backend, name))
      phones.push(phone)
      await phone.goto(addressOf(path, query))
      return phone
    })
    for (const phone of phones) await phone.context().close()
  },
  launchAs: async ({ backend, browser }, use) => {
    const phones: Page[] = []
    await use(async (name, link) => {
      const phone = await newPhone(browser, backend.url, await signIn(backend, name))
      phones.push(phone)
      await phone.goto(`/?launch=${encodeURIComponent(link)}`)
      return phone
    })
    for (const phone of phones) await phone.context().close()
  },
})

export { expect } from '@playwright/test'
