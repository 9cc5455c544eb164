import 'fake-indexeddb/auto'
import { expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { sendCallsWith } from '@/common/call'
import { setLoginInfo, type LoginInfo } from '@/common/login'
import type { ChannelData } from './chat'
import { chatStore } from './chatStore'
import { sendToChat } from './sending'

const signInAs = (id: number) => setLoginInfo({ id, accessToken: String(id) } as LoginInfo)
const names = () => chatStore.chats.map(({ showName }) => showName)

test('the next user on the device sees none of the chats, however soon they sign in', async () => {
  signInAs(1)
  await chatStore.loadChat()
  chatStore.openChat({ type: 'PRIVATE', targetId: 2, showName: '王启明' })
  await chatStore.historyOf(chatStore.chats[0]!)!.search('').next()

  signInAs(2)
  await chatStore.loadChat()
  expect(names()).toEqual([])

  signInAs(1)
  const opening = chatStore.loadChat()
  chatStore.clear()
  signInAs(2)
  await Promise.all([opening, chatStore.loadChat()])
  expect(names()).toEqual([])

  signInAs(1)
  await chatStore.loadChat()
  expect(names()).toEqual(['王启明'])
})

test('chats that were opened before the stored ones are back lose none of them', async () => {
  signInAs(3)
  await chatStore.loadChat()
  for (let i = 1; i <= 60; i++) chatStore.openChat({ type: 'GROUP', targetId: i, showName: `${i}` })
  await chatStore.historyOf(chatStore.chats[0]!)!.search('').next()
  chatStore.clear()

  const opening = chatStore.loadChat()
  chatStore.openChat({ type: 'GROUP', targetId: 61, showName: '61' })
  await opening
  await chatStore.historyOf(chatStore.chats[0]!)!.search('').next()
  chatStore.clear()
  await chatStore.loadChat()
  expect(new Set(names()).size).toBe(61)
})

test('older messages that arrive after a chat was closed leave no gap in it, and newer ones don\'t pile up', async () => {
  signInAs(4)
  await chatStore.loadChat()
  chatStore.openChat({ type: 'SYSTEM', targetId: 1, showName: '系统通知' })
  const history = chatStore.historyOf(chatStore.chats[0]!)!
  const receive = (id: number) => history.add({ id, type: 0, content: '', sendId: 1, sendTime: id, status: 1 }, id)
  for (let id = 1; id <= 200; id++) receive(id)
  await history.open()
  for (let page = 0; page < 3; page++) await history.loadOlder()
  const found = await history.findNeighbours(chatStore.chats[0]!.messages[0]!.id, 'before')
  vi.spyOn(history, 'findNeighbours').mockImplementation(async () => {
    history.close()
    return found
  })
  await history.loadOlder()
  const { messages } = chatStore.chats[0]!
  expect(messages).toHaveLength(201 - messages[0]!.id)
  for (let id = 201; id <= 400; id++) receive(id)
  expect(messages.length).toBeLessThan(100)
})

test('what the device can\'t store keeps nothing else from being stored', async () => {
  signInAs(5)
  await chatStore.loadChat()
  chatStore.keepRecord('odd', { run() {} })
  chatStore.keepRecord('even', 2)
  chatStore.openChat({ type: 'GROUP', targetId: 1, showName: '施工' })
  // Openers hand over whole rows of a page's list.
  chatStore.setCurrentChannelData({ groupId: 1, id: 7, members: reactive([]) } as ChannelData)
  await chatStore.historyOf(chatStore.chats[0]!)!.search('').next()
  chatStore.clear()
  await chatStore.loadChat()
  expect(chatStore.chats[0]).toMatchObject({ showName: '施工', channelData: { id: 7 } })
  expect(await chatStore.recallRecord('even')).toBe(2)
})

test('a chat without earlier messages opens also if the back end leaves out the empty list', async () => {
  sendCallsWith(async () => null)
  signInAs(6)
  await chatStore.loadChat()
  chatStore.openChat({ type: 'PRIVATE', targetId: 1, showName: '周雅宁' })
  await expect(chatStore.historyOf(chatStore.chats[0]!)!.open()).resolves.toBeUndefined()
})

test('messages whose ids come as texts stand in their chat once', async () => {
  signInAs(7)
  await chatStore.loadChat()
  const chat = { type: 'PRIVATE', targetId: 2 } as const
  chatStore.openChat({ ...chat, showName: '王启明' })
  const [old, own] = ['8', '9'].map(id => ({ id, type: 0, content: id, sendId: '7', recvId: '2', sendTime: id, status: 1 })) as [object, object]
  sendCallsWith(async ({ url }) => url.includes('/history') ? [old] : own)
  await chatStore.historyOf(chatStore.chats[0]!)!.open()
  await sendToChat(chat, { type: 0, content: '9' })
  // The socket tells of it too.
  for (const id of [8, 9]) chatStore.insertMessage({ id, type: 0, content: `${id}`, sendId: 7, recvId: 2, sendTime: id, status: 1, selfSend: true }, chat)
  expect(chatStore.chats[0]!.messages.map(({ id }) => id)).toEqual([8, 9])
})
