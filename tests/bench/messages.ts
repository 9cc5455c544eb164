import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Browser, Page } from '@playwright/test'
import { signIn } from '../../backend/users/seed'
import type { startServer } from '../../backend/server'
import { median, ms, newPhone } from './phone'

type Backend = Awaited<ReturnType<typeof startServer>>
interface Wish { count: number, chats: number, firstId: number, status?: number, largest?: number }

/** A phone whose socket can be fed by hand. */
export async function openWithSocket(browser: Browser, backend: Backend, path: string, folder?: string): Promise<Page> {
  const page = await newPhone(browser, backend.url, { loginInfo: await signIn(backend, '赵一航'), isNoFirstLogin: true }, folder)
  await page.addInitScript(() => {
    const Socket = window.WebSocket
    window.WebSocket = class extends Socket {
      constructor(url: string | URL) {
        super(url)
        Object.assign(window, { benchSocket: this })
      }
    } as typeof WebSocket
  })
  await page.goto(`/#/${path}`)
  await page.waitForFunction(() => (window as any).benchSocket?.readyState === 1)
  await page.waitForTimeout(1000)
  return page
}

/** Feeds frames to the app as its socket would, and also times parsing them alone as a baseline. */
export const receive = (page: Page, wish: Wish) => page.evaluate(async ({ count, chats, firstId, status = 1, largest = 0 }) => {
  const frames = Array.from({ length: count }, (_, i) => {
    // The first `largest` messages all go to the first chat.
    const groupId = 500_000 + (i < largest ? 0 : i % chats)
    const data = { id: firstId + i, type: 0, content: `第 ${i} 条消息，关于储能区的布置。`, sendId: 2, groupId, sendTime: Date.now() - count + i, status, sendNickName: '周雅宁' }
    return JSON.stringify({ cmd: 4, code: 1000, data })
  })
  let start = performance.now()
  for (const frame of frames) JSON.parse(frame)
  const parsing = performance.now() - start
  const { onmessage } = (window as any).benchSocket
  start = performance.now()
  for (const data of frames) onmessage({ data })
  return { parsing, receiving: performance.now() - start }
}, wish)

export async function benchMessages(browser: Browser, backend: Backend): Promise<void> {
  for (const count of [1_000, 10_000, 50_000]) {
    const results = []
    for (let i = 0; i < 3; i++) {
      const page = await openWithSocket(browser, backend, 'pages/chat/chat')
      results.push(await receive(page, { count, chats: 50, firstId: backend.api.world.takeId() }))
      await page.context().close()
    }
    const [receiving, parsing] = [median(results.map(row => row.receiving)), median(results.map(row => row.parsing))]
    console.log(`${count} socket messages: ${ms(receiving)}, ${(receiving / count * 1000).toFixed(1)} µs each; JSON.parse alone ${ms(parsing)}`)
  }
}

/** Whether the database holds this many messages yet. */
async function isKept(count: number) {
  const [{ name }] = await indexedDB.databases() as [{ name: string }]
  const done = <Result>(request: IDBRequest<Result>) => new Promise<Result>((resolve) => { request.onsuccess = () => resolve(request.result) })
  const database = await done(indexedDB.open(name))
  const kept = await done(database.transaction('messages').objectStore('messages').count())
  database.close()
  return kept >= count
}

/** Compares a device with a thousand chats and 200,000 messages against a nearly empty one. */
export async function benchHistory(browser: Browser, backend: Backend): Promise<void> {
  const measure = async (page: Page) => {
    const starts = []
    const openings = []
    for (let i = 0; i < 5; i++) {
      await page.goto('about:blank')
      let start = performance.now()
      await page.goto('/#/pages/chat/chat', { waitUntil: 'commit' })
      await page.getByText('未知群聊').first().waitFor()
      starts.push(performance.now() - start)
      await page.waitForTimeout(300)
      start = performance.now()
      await page.getByText('未知群聊').first().click()
      await page.getByText('最后一条').last().waitFor()
      openings.push(performance.now() - start)
      await page.waitForTimeout(700)
    }
    return { start: median(starts), opening: median(openings) }
  }
  const fill = async (parts: number, count: number, chats: number, largest: number) => {
    const folder = mkdtempSync(join(tmpdir(), 'chats-'))
    const page = await openWithSocket(browser, backend, 'pages/chat/chat', folder)
    let firstId = backend.api.world.takeId()
    for (let i = 0; i < parts; i++, firstId += count) {
      await receive(page, { count, chats, firstId, status: 3, largest })
      await page.waitForTimeout(300)
    }
    await page.evaluate((id) => {
      const data = { id, type: 0, content: '最后一条', sendId: 2, groupId: 500_000, sendTime: Date.now() + 1000, status: 3 }
      ;(window as any).benchSocket.onmessage({ data: JSON.stringify({ cmd: 4, code: 1000, data }) })
    }, firstId)
    await page.waitForFunction(isKept, parts * count, { polling: 500, timeout: 120_000 })
    await page.waitForTimeout(1000)
    // The browser is restarted, so that the measurement opens a settled database.
    await page.context().close()
    return newPhone(browser, backend.url, {}, folder)
  }
  const small = await measure(await fill(1, 20, 2, 10))
  const large = await measure(await fill(20, 10_000, 1000, 2_500))
  const compare = (name: string, few: number, many: number) =>
    console.log(`${name}: ${ms(many)} with 1,000 chats and 200,000 messages, ${ms(few)} with hardly any: ${(many / few).toFixed(2)} times (at most 1.5)`)
  compare('start to the list of chats', small.start, large.start)
  compare('opening the largest chat', small.opening, large.opening)
}
