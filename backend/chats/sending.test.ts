import { afterAll, expect, test } from 'vitest'
import { addToBlacklist } from '@/api/friend'
import { getGroupHistory, MessageStatus, MessageType, recallGroupMessage, sendGroupMessage, sendPrivateMessage } from '@/api/message'
import { startServer } from '../server.ts'
import { callAs } from '../testing.ts'

const backend = await startServer({ port: 0 })
afterAll(backend.close)
const { users, chats } = backend.demo
const groupId = chats.weeklyMeeting.id
const [gu, zhou, lin, chen] = [await callAs(backend, '顾明远'), await callAs(backend, '周雅宁'), await callAs(backend, '林嘉树'), await callAs(backend, '陈思雨')]
const members = { [users.gu.id]: gu, [users.zhou.id]: zhou, [users.lin.id]: lin, [users.wang.id]: await callAs(backend, '王启明') }
const text = { type: MessageType.TEXT, content: '你好' }

const { RECALL, TIP_TEXT, LOADING, FRIEND_NEW, GROUP_NEW, GROUP_DEL, GROUP_TOP_MESSAGE } = MessageType
test.each([RECALL, TIP_TEXT, LOADING, FRIEND_NEW, GROUP_NEW, GROUP_DEL, GROUP_TOP_MESSAGE, 306])('nobody can send the control message %i', async (type) => {
  await expect(gu(sendGroupMessage, { groupId, type, content: '{"id":1}' })).rejects.toThrow()
  await expect(gu(sendPrivateMessage, { recvId: users.zhou.id, type, content: '{"id":1}' })).rejects.toThrow('不支持发送该类消息')
})

test.each([300, 301, 302, 303, 304, 305])('a true card %i is refused in another group than its own', async (type) => {
  const { content, sendId } = backend.api.world.table('messages').find(message => message.type === type)!
  await expect(members[sendId]!(sendGroupMessage, { groupId, type, content })).rejects.toThrow('卡片内容与该频道的记录不符')
})

test('a file message must name a file by its address', async () => {
  const sendFile = (url: string) => gu(sendGroupMessage, { groupId, type: MessageType.FILE, content: JSON.stringify({ name: '报价.pdf', size: 3, url }) })
  await expect(sendFile('javascript:alert(1)')).rejects.toThrow('不支持发送该类消息')
  await expect(sendFile('/files/1.pdf')).resolves.toMatchObject({ type: MessageType.FILE })
})

test('only members, and friends who are not blocked, can write', async () => {
  await expect(chen(sendGroupMessage, { ...text, groupId })).rejects.toThrow('您不在该群聊中')
  await expect(chen(sendPrivateMessage, { ...text, recvId: users.gu.id })).rejects.toThrow('对方不是您的好友')
  await gu(addToBlacklist, { userId: users.lin.id })
  await expect(lin(sendPrivateMessage, { ...text, recvId: users.gu.id })).rejects.toThrow('对方已拒收您的消息')
})

test('a message that is sent again is stored once', async () => {
  const first = await gu(sendGroupMessage, { ...text, groupId, tmpId: 'again' })
  expect(await gu(sendGroupMessage, { ...text, groupId, tmpId: 'again' })).toEqual(first)
})

test('only the sender recalls a message, and its text is gone then', async () => {
  const { id } = await gu(sendGroupMessage, { ...text, groupId })
  await expect(zhou(recallGroupMessage, { id })).rejects.toThrow('消息不存在')
  await gu(recallGroupMessage, { id })
  expect(await zhou(getGroupHistory, { groupId, maxId: id + 1, size: 1 })).toMatchObject([{ id, content: '', status: MessageStatus.RECALLED }])
})
