import { test as base, expect, type Browser, type Page, type Request } from '@playwright/test'
import { serveBuilt } from '../backend/core/web'
import { signIn } from '../backend/demo/users'
import { startServer, type Backend } from '../backend/server'
import { pullSystemMessages } from '../src/api/notice'
import { CALL_PREFIX } from '../src/common/call'
import type { LoginInfo } from '../src/common/login'
import type { PagePath } from '../src/pages'
import { addLag } from './lag'

interface Fixtures {
  /** Fails a journey in which the program itself has gone wrong, whatever the screen showed. */
  soundness: void
  /** The back end with a fresh world, and what a test may look up or change in it. */
  backend: Backend
  /** Opens the app as a person who is signed in, on a phone of their own. */
  openAs: (name: string, path?: PagePath, query?: object) => Promise<Page>
  /** The same, by a link that starts the app. */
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

/** What the app has logged as faults of its own since the test began. */
const faults: string[] = []

/** The browser hands over file choosers only some time after the first listener is added, and a quick tap would beat that. */
const watch = (phone: Page) => phone
  .on('filechooser', () => {})
  .on('console', message => void (message.text().startsWith('程序错误') && faults.push(message.text())))

/** A phone that has seen the guide, and is signed in if it gets a login. */
export async function newPhone(browser: Browser, url: string, loginInfo?: LoginInfo): Promise<Page> {
  const context = await browser.newContext({ baseURL: url })
  await context.addInitScript((login) => {
    // The script runs at every load, and must not undo what the app has stored since the first.
    if (localStorage.getItem('isNoFirstLogin')) return
    localStorage.setItem('isNoFirstLogin', 'true')
    if (login) localStorage.setItem('loginInfo', JSON.stringify(login))
  }, loginInfo)
  return watch(await context.newPage())
}

const openCalls = new WeakMap<Page, Set<Request>>()

/** Waits until no call of the phone is open, for a step whose end the screen doesn't show. */
export async function untilAnswered(phone: Page): Promise<void> {
  await expect.poll(() => [...openCalls.get(phone)!].map(call => call.url()), { message: 'open calls', intervals: [20] }).toEqual([])
}

/**
 * The first page stands while the user, his lists and the socket are still on their way, and a test is quicker than any person.
 * So this waits for the start's last step, the pull of missed messages, and for the calls that are open by then.
 */
export async function untilStarted(phone: Page, load: () => Promise<unknown>): Promise<void> {
  const calls = new Set<Request>()
  openCalls.set(phone, calls)
  phone.on('request', request => request.url().includes(CALL_PREFIX) && calls.add(request))
  phone.on('requestfinished', request => calls.delete(request)).on('requestfailed', request => calls.delete(request))
  // A call that a reload has cut off may never report its end.
  phone.on('domcontentloaded', () => calls.clear())
  await Promise.all([phone.waitForResponse(`**${pullSystemMessages.address}?*`, { timeout: 30_000 }), load()])
  await untilAnswered(phone)
}

/** Starts a signed-in phone's app anew, on the page that it shows. */
export const restart = (phone: Page): Promise<void> => untilStarted(phone, () => phone.reload())

export const test = base.extend<Fixtures>({
  soundness: [async ({}, use) => {
    faults.length = 0
    await use()
    expect(faults, 'faults of the program').toEqual([])
  }, { auto: true }],
  backend: async ({}, use) => {
    const backend = await startBackend()
    await use(backend)
    await backend.close()
  },
  baseURL: async ({ backend }, use) => {
    await use(backend.url)
  },
  page: async ({ page }, use) => {
    await use(watch(page))
  },
  openAs: async ({ backend, browser }, use) => {
    const phones: Page[] = []
    await use(async (name, path = 'pages/home/index', query) => {
      const phone = await newPhone(browser, backend.url, await signIn(backend, name))
      phones.push(phone)
      await untilStarted(phone, () => phone.goto(addressOf(path, query)))
      return phone
    })
    for (const phone of phones) await phone.context().close()
  },
  launchAs: async ({ backend, browser }, use) => {
    const phones: Page[] = []
    await use(async (name, link) => {
      const phone = await newPhone(browser, backend.url, await signIn(backend, name))
      phones.push(phone)
      await untilStarted(phone, () => phone.goto(`/?launch=${encodeURIComponent(link)}`))
      return phone
    })
    for (const phone of phones) await phone.context().close()
  },
})

export { expect }
