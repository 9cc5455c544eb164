import { afterEach, beforeEach, expect, test } from 'vitest'
import { addChannelMembers, ChannelSubType, ChannelType, createChannel, dissolveChannel, findChannels, getChannelMembers } from '@/api/channel'
import { removeChannelMembers, updateChannel } from '@/api/channel'
import { addGroupManagers, getGroup, getGroupMembers, quitGroup, removeGroupManagers } from '@/api/group'
import { SpaceType } from '@/api/space'
import { startServer, type Backend } from '../server.ts'
import { allMembersChannelOf } from '../spaces/channels.ts'
import { callAs, type Caller } from '../testing.ts'

let backend: Backend
let gu: Caller, lin: Caller
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  gu = await callAs(backend, '顾明远')
  lin = await callAs(backend, '林嘉树')
})
afterEach(() => backend.close())

const atStorage = () => ({ opeId: backend.demo.spaces.storage.node.id, spaceType: SpaceType.PROJECT, type: ChannelType.SPACE })

test('a governor makes, fills and dissolves a channel, which its members can quit', async () => {
  const { users } = backend.demo
  const draft = { ...atStorage(), subType: ChannelSubType.CUSTOM, channelName: '设备到货' }
  await expect(lin(createChannel, draft)).rejects.toThrow('治理人')
  await expect(gu(createChannel, { ...draft, channelName: '设备 到货' })).rejects.toThrow('请重新输入')

  const { id, groupId } = await gu(createChannel, draft)
  const add = (...ids: number[]) => gu(addChannelMembers, { id, memberList: ids.map(userId => ({ userId })) })
  const linsChannels = async () => (await lin(findChannels, { ...atStorage(), spaceChannel: true, joined: true }))!.map(channel => channel.id)
  await expect(add(users.lin.id, users.zhao.id)).rejects.toThrow('正式成员')
  expect(await gu(getChannelMembers, { id })).toEqual([])
  await expect(lin(getChannelMembers, { id })).rejects.toThrow('您不在该频道内')

  await add(users.lin.id)
  expect(await linsChannels()).toContain(id)
  await expect(lin(dissolveChannel, { id })).rejects.toThrow('治理人')
  await lin(quitGroup, { id: groupId })
  expect(await linsChannels()).not.toContain(id)

  await add(users.lin.id)
  await gu(dissolveChannel, { id })
  await expect(lin(getGroup, { id: groupId })).rejects.toThrow('不在')
})

test('the channel of all members follows the memberships alone', async () => {
  const { opeId } = atStorage()
  const { id, groupId } = allMembersChannelOf(backend.api, opeId)
  const userIds = [backend.demo.users.lin.id]
  await expect(gu(updateChannel, { id, opeId, channelName: '改名' })).rejects.toThrow('不支持')
  await expect(gu(removeChannelMembers, { id, userIdList: userIds })).rejects.toThrow('不支持')
  await expect(gu(dissolveChannel, { id })).rejects.toThrow('不支持')
  await expect(gu(addGroupManagers, { groupId, userIds })).rejects.toThrow('所属空间')
  await expect(lin(quitGroup, { id: groupId })).rejects.toThrow('所属空间')
})

test('the managers of a plain group appoint and dismiss one another, but not its owner', async () => {
  const { users, chats } = backend.demo
  const groupId = chats.weeklyMeeting.id
  await expect(lin(addGroupManagers, { groupId, userIds: [users.lin.id] })).rejects.toThrow('群管理员')
  await gu(addGroupManagers, { groupId, userIds: [users.lin.id] })
  await expect(lin(removeGroupManagers, { groupId, userIds: [users.gu.id] })).rejects.toThrow('群主')
  await gu(removeGroupManagers, { groupId, userIds: [users.lin.id] })
  expect(await gu(getGroupMembers, { id: groupId })).toContainEqual(expect.objectContaining({ userId: users.lin.id, isManager: false }))
})
