import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { timeAction, timeLoad, watchLoads } from './clock'
import { alternate, printRatio } from './compare'
import { chatListPath, openWithSocket, receive } from './messages'
import { closePhones, newPhone, type Bench } from './phone'

/** The messages come in `parts` of `count`, and `largest` of each part go to the first chat. */
interface History { parts: number, count: number, chats: number, largest: number }

const lastMessage = { selector: 'article', text: '最后一条' }

/** Runs in the page: how many messages its database holds. */
async function countKept() {
  const [{ name }] = await indexedDB.databases() as [{ name: string }]
  const done = <Result>(request: IDBRequest<Result>) => new Promise<Result>((resolve) => { request.onsuccess = () => resolve(request.result) })
  const database = await done(indexedDB.open(name))
  const kept = await done(database.transaction('messages').objectStore('messages').count())
  database.close()
  return kept
}

async function newPhoneWith(bench: Bench, folder: string, { parts, count, chats, largest }: History) {
  const filled = await openWithSocket(bench, folder)
  let firstId = bench.backend.api.world.takeId()
  for (let i = 0; i < parts; i++, firstId += count) {
    await receive(filled, { count, chats, firstId, status: 3, largest })
    await filled.waitForTimeout(300)
  }
  await filled.evaluate(([id, content]) => {
    const data = { id, type: 0, content, sendId: 2, groupId: 500_000, sendTime: Date.now() + 1000, status: 3 }
    window.benchSocket.onmessage({ data: JSON.stringify({ cmd: 4, code: 1000, data }) })
  }, [firstId, lastMessage.text])
  await filled.waitForTimeout(1000)
  // The count waits for the writes that were begun before it.
  if (await filled.evaluate(countKept) <= parts * count) throw new Error('The phone has not stored all messages.')

  // The browser is restarted, so that the measurement opens a settled database.
  await closePhones(filled)
  const phone = await newPhone(bench, {}, folder)
  await watchLoads(phone, lastMessage)
  return phone
}

async function timeStart(phone: Page) {
  await phone.goto('about:blank')
  const time = await timeLoad(phone, chatListPath)
  await phone.waitForTimeout(500)
  return time
}

async function timeOpening(phone: Page) {
  await timeStart(phone)
  const sight = { ...lastMessage, selector: '.page:has([aria-label=发送消息]) article' }
  return timeAction(phone, () => phone.getByText(lastMessage.text).click(), phone, sight)
}

export async function benchHistory(bench: Bench): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'chats-'))
  const small = await newPhoneWith(bench, join(folder, 'small'), { parts: 1, count: 20, chats: 2, largest: 10 })
  const large = await newPhoneWith(bench, join(folder, 'large'), { parts: 20, count: 10_000, chats: 1000, largest: 2500 })

  const starts = await alternate(15, () => timeStart(large), () => timeStart(small))
  // No message is read at the start, but a thousand chats are, and a screenful of them is drawn.
  printRatio('start with 200,000 stored messages in 1,000 chats, against hardly any', starts, 1.6)
  const openings = await alternate(9, () => timeOpening(large), () => timeOpening(small))
  printRatio('opening a chat of 50,000 messages, against a short one', openings, 1.5)

  await closePhones(small, large)
  rmSync(folder, { recursive: true })
}
