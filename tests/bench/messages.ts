import type { Page } from '@playwright/test'
import { printRatio, type Round } from './compare'
import { closePhones, newPhoneOf, type Bench } from './phone'

declare global {
  interface Window { benchSocket: { readyState: number, onmessage: (event: { data: string }) => void } }
}

interface Wish { count: number, chats: number, firstId: number, status?: number, largest?: number }

export const chatListPath = '/#/pages/chat/chat'

/** A phone that shows its chats, and whose socket can be fed by hand. */
export async function openWithSocket(bench: Bench, folder?: string): Promise<Page> {
  const page = await newPhoneOf(bench, '赵一航', {}, folder)
  await page.addInitScript(() => {
    const Socket = window.WebSocket
    window.WebSocket = class extends Socket {
      constructor(url: string | URL) {
        super(url)
        Object.assign(window, { benchSocket: this })
      }
    } as typeof WebSocket
  })
  await page.goto(chatListPath)
  await page.waitForFunction(() => window.benchSocket?.readyState === 1)
  await page.waitForTimeout(1000)
  return page
}

/**
 * Feeds frames to the app as its socket would, and also times parsing them alone as a baseline.
 * The update of the chats' rows and the write to the device follow later, and are not in the figure.
 */
export const receive = (page: Page, wish: Wish): Promise<Round> => page.evaluate(async ({ count, chats, firstId, status = 1, largest = 0 }) => {
  const frames = Array.from({ length: count }, (_, i) => {
    // The first `largest` messages all go to the first chat.
    const groupId = 500_000 + (i < largest ? 0 : i % chats)
    const data = { id: firstId + i, type: 0, content: `第 ${i} 条消息，关于储能区的布置。`, sendId: 2, groupId, sendTime: Date.now() - count + i, status, sendNickName: '周雅宁' }
    return JSON.stringify({ cmd: 4, code: 1000, data })
  })
  let start = performance.now()
  for (const frame of frames) JSON.parse(frame)
  const parsing = performance.now() - start
  const { onmessage } = window.benchSocket
  start = performance.now()
  for (const data of frames) onmessage({ data })
  return { figure: performance.now() - start, reference: parsing }
}, wish)

export async function benchMessages(bench: Bench): Promise<void> {
  const rounds: Round[] = []
  while (rounds.length < 7) {
    const phone = await openWithSocket(bench)
    rounds.push(await receive(phone, { count: 50_000, chats: 50, firstId: bench.backend.api.world.takeId() }))
    await phone.getByText('第 49999 条消息').waitFor()
    await closePhones(phone)
  }
  printRatio('50,000 socket messages, against JSON.parse of the same frames', rounds, 5)
}
