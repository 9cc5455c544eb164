/** Times are taken inside the page. The driver's waiting would be in a figure and in its reference alike, and bring them closer than they are. */
import type { Page } from '@playwright/test'

/** An element that matches the selector, and whose text or value holds `text`. */
export interface Sight { selector: string, text?: string }

declare global {
  interface Window {
    /** Resolves with the page's time once a frame has drawn the sight. */
    whenDrawn: (sight: Sight) => Promise<number>
    drawn: Promise<number>
    /** The page's time of the last click or key. */
    actedAt: number
  }
}

/** Runs in the page, before the app. */
export function installClock(): void {
  for (const type of ['click', 'keydown']) addEventListener(type, ({ timeStamp }) => { window.actedAt = timeStamp }, true)

  window.whenDrawn = ({ selector, text = '' }) => new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error(`The page has not drawn ${selector} ${text}.`)), 30_000)
    const holdsText = (element: HTMLInputElement) => (element.value ?? element.textContent).includes(text)
    function isInSight(element: Element) {
      const { top, bottom } = element.getBoundingClientRect()
      return element.checkVisibility() && bottom > 0 && top < innerHeight
    }
    function check() {
      const isThere = [...document.querySelectorAll<HTMLInputElement>(selector)].some(element => holdsText(element) && isInSight(element))
      if (!isThere) return void requestAnimationFrame(check)
      // A message that is posted during a frame arrives when that frame has been laid out and painted.
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => resolve(performance.now())
      port2.postMessage(null)
    }
    requestAnimationFrame(check)
  })
}

/** Makes every later load of the page watch for the sight, for `timeLoad`. */
export async function watchLoads(page: Page, sight: Sight): Promise<void> {
  await page.addInitScript((wanted) => { window.drawn = window.whenDrawn(wanted) }, sight)
}

/** The time from the start of the navigation until the watched sight is drawn. */
export async function timeLoad(page: Page, url: string): Promise<number> {
  await page.goto(url)
  return page.evaluate(() => window.drawn)
}

/** The time from the last click or key of `act` on one phone until the sight is drawn on another, or on the same. */
export async function timeAction(actor: Page, act: () => Promise<void>, watcher: Page, sight: Sight): Promise<number> {
  await watcher.evaluate((wanted) => { window.drawn = window.whenDrawn(wanted) }, sight)
  await act()
  const drawnAt = await watcher.evaluate(async () => performance.timeOrigin + await window.drawn)
  return drawnAt - await actor.evaluate(() => performance.timeOrigin + window.actedAt)
}

/** The processor time that the page's main thread spends during `run`. Other programs on the machine hardly change it. */
export async function timeWork(page: Page, run: () => Promise<unknown>): Promise<number> {
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable', { timeDomain: 'threadTicks' })
  const read = async () => (await session.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000
  const before = await read()
  await run()
  const work = await read() - before
  await session.detach()
  return work
}
