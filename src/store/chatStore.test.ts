import 'fake-indexeddb/auto'
import { expect, test } from 'vitest'
import { setLoginInfo, type LoginInfo } from '@/common/login'
import { chatStore } from './chatStore'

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
