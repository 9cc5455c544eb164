import { expect, type Page, type Request } from '@playwright/test'
import type { PagePath } from '../../src/pages'
import { addressOf, untilStarted } from '../world'

declare global {
  interface Window { shortTimers: Set<unknown> }
}

/** Runs in the page. A list or a search box waits a moment before it draws or asks, which no request would show. */
function countShortTimers() {
  const { setTimeout: start, clearTimeout: stop } = window
  const timers = window.shortTimers = new Set()
  Object.assign(window, {
    setTimeout(run: (...values: unknown[]) => void, delay = 0, ...values: unknown[]) {
      const timer = start(() => {
        timers.delete(timer)
        run(...values)
      }, delay)
      if (delay <= 300) timers.add(timer)
      return timer
    },
    clearTimeout(timer: number) {
      timers.delete(timer)
      stop(timer)
    },
  })
}

/** Runs in the page. Some pages keep a timer going for ever, so timers are awaited for a limited time. */
async function waitForStillness() {
  const end = performance.now() + 1500
  const nextFrame = () => new Promise(requestAnimationFrame)
  do {
    await nextFrame()
    await nextFrame()
  } while (window.shortTimers.size && performance.now() < end)
}

/** A phone whose errors, refused calls and open requests are known. */
export class WatchedPhone {
  errors: string[] = []
  refusals: string[] = []
  private readonly openRequests = new Set<Request>()
  private requestCount = 0
  private recordsAtStart = ''

  constructor(readonly page: Page) {
    page.on('console', message => message.type() === 'error' && this.errors.push(`${message.text()} (${message.location().url})`))
    page.on('pageerror', error => this.errors.push(error.stack ?? error.message))
    page.on('request', (request) => {
      // A video keeps its request open for as long as it likes.
      if (request.resourceType() === 'media') return
      this.openRequests.add(request)
      this.requestCount++
    })
    page.on('requestfailed', request => this.openRequests.delete(request))
    page.on('requestfinished', request => void this.noteRefusal(request).finally(() => this.openRequests.delete(request)))
  }

  private async noteRefusal(request: Request) {
    if (!request.url().includes('/v1-zanth/')) return
    const reply = await request.response().then(response => response?.json()).catch(() => undefined)
    if (reply && reply.code !== 1000) this.refusals.push(`${request.method()} ${request.url()} was refused: ${reply.code} ${reply.message}`)
  }

  /** Starts the app on a page that loads nothing, so that every sample meets a finished start. */
  async start({ isSignedIn = true } = {}): Promise<void> {
    await this.page.addInitScript(countShortTimers)
    const load = () => this.page.goto(addressOf('pages/no-content/no-content'))
    await (isSignedIn ? untilStarted(this.page, load) : load())
    await this.page.locator('.page').waitFor()
    await this.settle()
    expect([...this.errors, ...this.refusals], 'faults at the start of the app').toEqual([])
    this.recordsAtStart = await this.page.evaluate(() => JSON.stringify(localStorage))
  }

  /** Opens a page as a typed address does, with nothing stored by earlier samples. */
  async open({ path, query }: { path: PagePath, query?: object }, records: Record<string, unknown>): Promise<void> {
    this.errors = []
    this.refusals = []
    await this.page.evaluate(({ address, records, recordsAtStart }) => {
      localStorage.clear()
      sessionStorage.clear()
      Object.assign(localStorage, JSON.parse(recordsAtStart))
      for (const [key, value] of Object.entries(records)) localStorage.setItem(key, JSON.stringify(value))
      history.replaceState(null, '', address)
      dispatchEvent(new PopStateEvent('popstate'))
    }, { address: addressOf(path, query), records, recordsAtStart: this.recordsAtStart })
    // A typed address gets its place in the history once its page stands.
    await this.page.waitForFunction(() => history.state)
    await this.settle()
  }

  /** Waits until no request is open and the last answer has led to no further one. */
  async settle(): Promise<void> {
    await expect(async () => {
      const [countBefore, wasBusy] = [this.requestCount, this.openRequests.size > 0]
      await this.page.evaluate(waitForStillness)
      const isStill = !wasBusy && this.requestCount === countBefore
      if (!isStill) throw new Error(`The page keeps loading: ${[...this.openRequests].map(request => request.url())}`)
    }).toPass({ intervals: [20], timeout: 20_000 })
  }
}
