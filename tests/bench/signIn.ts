import type { Browser } from '@playwright/test'
import { median, ms, newPhone, slowDown } from './phone'

const rounds = 7

/** Measures the time until the phone field is visible on a slow processor, and what was downloaded by then. */
async function open(browser: Browser, url: string) {
  const page = await newPhone(browser, url, { isNoFirstLogin: true })
  await slowDown(page, 4)
  const client = await page.context().newCDPSession(page)
  await client.send('Network.enable')
  const scripts = new Set<string>()
  let bytes = 0
  client.on('Network.responseReceived', ({ requestId, type }) => type === 'Script' && scripts.add(requestId))
  client.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => { if (scripts.has(requestId)) bytes += encodedDataLength })
  const start = performance.now()
  await page.goto(url, { waitUntil: 'commit' })
  await page.getByPlaceholder('请输入手机号').waitFor()
  const time = performance.now() - start
  await page.waitForLoadState('networkidle')
  await page.context().close()
  return { time, bytes }
}

export async function benchSignIn(browser: Browser, signInUrl: string, minimalUrl: string): Promise<void> {
  const times = { app: [] as number[], minimal: [] as number[] }
  let size = 0
  for (let i = 0; i < rounds; i++) {
    const page = await open(browser, signInUrl)
    size = page.bytes
    times.app.push(page.time)
    times.minimal.push((await open(browser, minimalUrl)).time)
  }
  const [app, minimal] = [median(times.app), median(times.minimal)]
  console.log(`sign-in page: ${(size / 1000).toFixed(0)} KB of JavaScript, gzipped (at most 70)`)
  console.log(`phone field visible, CPU at a quarter: ${ms(app)}; on a minimal page ${ms(minimal)}: ${(app / minimal).toFixed(2)} times (at most 1.5)`)
}
