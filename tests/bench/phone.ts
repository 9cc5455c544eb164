import { chromium, devices, type Browser, type Page } from '@playwright/test'
import { findChromium } from '../../scripts/chromium.js'

export const startBrowser = (): Promise<Browser> => chromium.launch({ executablePath: findChromium() })

/** A new phone with nothing stored. With a folder its databases lie on the disk, as a real phone's do; else in memory. */
export async function newPhone(browser: Browser, baseURL: string, stored: Record<string, unknown> = {}, folder = ''): Promise<Page> {
  const options = { ...devices['Pixel 7'], viewport: { width: 390, height: 844 }, baseURL }
  const context = folder
    ? await chromium.launchPersistentContext(folder, { ...options, executablePath: findChromium() })
    : await browser.newContext(options)
  // The compiler wraps functions in a helper that the page hasn't got.
  await context.addInitScript('globalThis.__name = run => run')
  await context.addInitScript((records) => {
    // The script runs at every load, and must not undo what the app has stored since the first.
    if (localStorage.length) return
    for (const [key, value] of Object.entries(records)) localStorage.setItem(key, JSON.stringify(value))
  }, stored)
  return context.newPage()
}

export async function slowDown(page: Page, rate: number): Promise<void> {
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate })
}

export const median = (values: number[]): number => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]!
export const ms = (value: number): string => `${value.toFixed(value < 10 ? 1 : 0)} ms`
