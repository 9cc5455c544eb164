import { chromium, devices, type Browser, type Page } from '@playwright/test'
import { signIn } from '../../backend/demo/users'
import type { Backend } from '../../backend/server'
import { findChromium, thriftyFlags } from '../../scripts/chromium.js'
import { installClock } from './clock'

/** What every measurement is given. */
export interface Bench {
  browser: Browser
  backend: Backend
  /** Builds and serves a page of `references/`, and answers with its address. */
  serveReference: (name: 'minimal' | 'plain') => Promise<string>
}

const launchOptions = { executablePath: findChromium(), args: thriftyFlags }
export const startBrowser = (): Promise<Browser> => chromium.launch(launchOptions)

/** A new phone. With a folder its databases lie on the disk, as a real phone's do; else in memory. */
export async function newPhone({ browser, backend }: Bench, stored: Record<string, unknown> = {}, folder = ''): Promise<Page> {
  const options = { ...devices['Pixel 7'], viewport: { width: 390, height: 844 }, baseURL: backend.url }
  const context = folder ? await chromium.launchPersistentContext(folder, { ...options, ...launchOptions }) : await browser.newContext(options)
  // The compiler wraps functions in a helper that the page hasn't got.
  await context.addInitScript('globalThis.__name = run => run')
  await context.addInitScript(installClock)
  await context.addInitScript((records) => {
    // The script runs at every load, and must not undo what the app has stored since the first.
    if (location.protocol === 'about:' || localStorage.length) return
    for (const [key, value] of Object.entries(records)) localStorage.setItem(key, JSON.stringify(value))
  }, { isNoFirstLogin: true, ...stored })
  return context.newPage()
}

export async function newPhoneOf(bench: Bench, name: string, stored: Record<string, unknown> = {}, folder = ''): Promise<Page> {
  return newPhone(bench, { loginInfo: await signIn(bench.backend, name), ...stored }, folder)
}

/** Slows the processor down to a quarter, which is about a cheap phone's. */
export async function slowDown(page: Page): Promise<void> {
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
}

export async function closePhones(...phones: Page[]): Promise<void> {
  for (const phone of phones) await phone.context().close()
}
