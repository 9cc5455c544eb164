import 'fake-indexeddb/auto'
import { IDBFactory } from 'fake-indexeddb'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick, watch } from 'vue'
import { type ChatMessage, MessageType } from '@/api/message'
import { sendCallsWith, type CallRequest } from '@/common/call'
import { WS_CMD } from '@/common/commands'
import { setLoginInfo, type LoginInfo } from '@/common/login'
import { chatStore } from '@/store/chatStore'
import { markChatRead, reportReading } from '@/store/reading'
import { sendToChat, unsentOf } from '@/store/sending'
import { handleFrame } from './frames'

const me = 1
const group = { type: 'GROUP', targetId: 7 } as const
const backend = vi.fn<(request: CallRequest) => Promise<unknown>>()

const toMessage = (id: number) => ({ id, type: MessageType.TEXT, content: `第 ${id} 条`, sendId: 2, groupId: 7, sendTime: id, status: 1 })
const receive = (id: number, fields = {}) => handleFrame(WS_CMD.GROUP_MESSAGE, { ...toMessage(id), ...fields }, { exit() {}, reconnectWs() {} })
const closePull = (pulledAfter?: number) => receive(0, { type: MessageType.LOADING, content: 'false', pulledAfter })
const chat = () => chatStore.chats[0]!
async function archived() {
  const { value } = await chatStore.historyOf(chat())!.search('').next()
  return (value as ChatMessage[]).map(({ id }) => id).reverse()
}

async function connect() {
  await chatStore.loadChat()
  await chatStore.runPull('GROUP', async () => closePull())
}

async function restart() {
  await archived()
  chatStore.clear()
  await connect()
}

beforeEach(async () => {
  vi.stubGlobal('indexedDB', new IDBFactory())
  backend.mockReset().mockResolvedValue([])
  sendCallsWith(backend)
  setLoginInfo({ id: me, accessToken: 'token' } as LoginInfo)
  await connect()
})

afterEach(() => {
  chatStore.clear()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('a message that comes late is filed, also after a restart, and one that comes twice counts once', async () => {
  for (const id of [3, 2, 3]) receive(id)
  expect([await archived(), chat().unreadCount]).toEqual([[2, 3], 2])

  chatStore.resetUnreadCount(group)
  await restart()
  for (const id of [2, 1]) receive(id)
  await vi.waitFor(async () => expect([await archived(), chat().unreadCount]).toEqual([[1, 2, 3], 1]))
})

test('the cursor passes the missed messages only at the end of the own pull', async () => {
  receive(1)
  chatStore.fallBehind()
  receive(4)
  closePull()
  await chatStore.runPull('GROUP', async () => closePull(3))
  expect(chatStore.groupMsgMaxId).toBe(1)
  closePull(1)
  expect(chatStore.groupMsgMaxId).toBe(4)
})

test.each([{ id: 'zzz' }, { content: 5 }, { atUserIds: 5 }, { atUserIds: [{}] }, { type: null }])('a frame with %j is logged and dropped', (fault) => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  receive(1, fault)
  expect([chatStore.chats, chatStore.groupMsgMaxId, log.mock.calls.length]).toEqual([[], 0, 1])
})

test('the row follows a burst of messages, and a recall or a removal in the burst holds', async () => {
  vi.useFakeTimers()
  for (const id of [1, 2, 3]) receive(id)
  expect(chat().lastContent).toBe('第 1 条')
  vi.advanceTimersByTime(40)
  expect(chat()).toMatchObject({ lastContent: '第 3 条', unreadCount: 3 })

  receive(4)
  receive(5, { type: MessageType.RECALL, content: '4' })
  vi.advanceTimersByTime(40)
  expect(chat()).toMatchObject({ lastContent: '撤回了一条消息', unreadCount: 3 })

  for (const id of [6, 7]) receive(id)
  chatStore.removeGroupChat(group.targetId)
  await vi.advanceTimersByTimeAsync(100)
  expect(chat()).toMatchObject({ delete: true, unreadCount: 0 })
})

test('the new chats of a burst enter the lists together, each with its message', async () => {
  vi.useFakeTimers()
  let steps = 0
  const stop = watch(() => chatStore.chats, () => { steps++ })
  for (let id = 1; id <= 20; id++) {
    receive(id, { groupId: id })
    await nextTick()
  }
  vi.advanceTimersByTime(40)
  await nextTick()
  stop()
  expect([steps, chatStore.chats.length, chatStore.chats.at(-1)?.lastContent]).toEqual([2, 20, '第 20 条'])
})

test('the mention marks follow the unread messages that are left', async () => {
  receive(1, { atUserIds: [-1] })
  receive(2, { atUserIds: [me] })
  await restart()
  expect(chat()).toMatchObject({ atMe: true, atAll: true })
  receive(3, { type: MessageType.RECALL, content: '2' })
  expect(chat()).toMatchObject({ unreadCount: 1, atMe: false, atAll: true })
})

test('cleared messages come back neither by the socket nor by the history', async () => {
  receive(1)
  await archived()
  chatStore.clearMessages(group)
  await restart()
  receive(1)
  receive(2)
  backend.mockResolvedValue([toMessage(1)])
  await chatStore.historyOf(chat())!.open()
  expect([await archived(), chat().messages.map(({ id }) => id)]).toEqual([[2], [2]])
})

test('a read call names the last message seen, and is repeated until it succeeds, also after a restart', async () => {
  receive(1)
  backend.mockRejectedValue({ code: 500 })
  markChatRead(group)
  receive(2)
  await restart()

  vi.useFakeTimers({ toFake: ['setTimeout'] })
  backend.mockReset().mockRejectedValueOnce({ code: 500 })
  backend.mockResolvedValue(null)
  reportReading()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(backend.mock.calls.map(([{ data }]) => data)).toEqual([{ groupIds: [7], maxId: 1 }, { groupIds: [7], maxId: 1 }])
})

test('the messages of a chat go out one after the other, and those that fail outlive a restart', async () => {
  receive(1)
  let refuseFirst = () => {}
  backend.mockRejectedValue({ code: 500 }).mockReturnValueOnce(new Promise((_, reject) => { refuseFirst = () => reject({ code: 500 }) }))
  const sending = ['一', '二'].map(content => sendToChat(group, { type: MessageType.TEXT, content }))
  await archived()
  expect(backend).toHaveBeenCalledTimes(1)
  refuseFirst()
  await Promise.all(sending)

  await restart()
  expect(unsentOf(group).map(({ content }) => content)).toEqual(['一', '二'])
})

test('a message that waits for its turn isn\'t sent by whoever signs in next on the phone', async () => {
  receive(1)
  let refuseFirst = () => {}
  backend.mockReturnValueOnce(new Promise((_, reject) => { refuseFirst = () => reject({ code: 500 }) }))
  const sending = ['一', '二'].map(content => sendToChat(group, { type: MessageType.TEXT, content }))
  await archived()
  setLoginInfo({ id: 2, accessToken: 'token' } as LoginInfo)
  refuseFirst()
  await Promise.all(sending)
  expect(backend).toHaveBeenCalledTimes(1)
})
