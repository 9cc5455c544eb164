import { afterAll, expect, test } from 'vitest'
import { applyForFriend, approveRequest, blockRequest, getFriends, RequestStatus, searchUsers, unblockRequest } from '@/api/friend'
import { MessageType, sendPrivateMessage } from '@/api/message'
import { startServer } from '../server.ts'
import { callAs } from '../testing.ts'

const backend = await startServer({ port: 0 })
afterAll(backend.close)
const { users, contacts } = backend.demo
const [gu, chen, zhao] = [await callAs(backend, '顾明远'), await callAs(backend, '陈思雨'), await callAs(backend, '赵一航')]

test('only its receiver answers a request, and a blocked asker cannot renew it', async () => {
  const { id } = contacts.waitingRequest
  await expect(chen(approveRequest, { id })).rejects.toThrow('该请求已被处理或撤销')
  await gu(blockRequest, { id })
  await expect(chen(applyForFriend, { friendId: users.gu.id, remark: '' })).rejects.toThrow('对方拒绝添加好友')
  await gu(unblockRequest, { id })
  await gu(approveRequest, { id })
  expect(await chen(getFriends)).toContainEqual(expect.objectContaining({ id: users.gu.id }))
})

test('two people who ask each other are friends', async () => {
  expect(await chen(applyForFriend, { friendId: users.zhao.id, remark: '' })).toMatchObject({ status: RequestStatus.PENDING })
  expect(await zhao(applyForFriend, { friendId: users.chen.id, remark: '' })).toMatchObject({ status: RequestStatus.APPROVED })
  expect(await chen(getFriends)).toContainEqual(expect.objectContaining({ id: users.zhao.id }))
})

test('a person is found whatever capital letters the keyboard writes', async () => {
  users.chen.nickName = 'Siyu陈'
  expect(await gu(searchUsers, { name: ' sIYU ' })).toMatchObject([{ id: users.chen.id }])
})

test('a cancelled account leaves no friend who writes to nobody', async () => {
  backend.api.events.emit('accountCancelled', { userId: users.wang.id })
  users.wang.deleted = true
  expect(await gu(getFriends)).not.toContainEqual(expect.objectContaining({ id: users.wang.id }))
  await expect(gu(sendPrivateMessage, { recvId: users.wang.id, type: MessageType.TEXT, content: '在吗', tmpId: '1' })).rejects.toThrow('已注销账号')
})
