import { afterAll, expect, test } from 'vitest'
import { addToBlacklist } from '@/api/friend'
import { deleteGroup, getGroup, inviteToGroup, quitGroup, renameGroup } from '@/api/group'
import { getGroupHistory, MessageType, sendGroupMessage } from '@/api/message'
import { createBusinessTalk, findExistingTalk, TalkType } from '@/api/talk'
import { startServer } from '../server.ts'
import { allMembersChannelOf } from '../spaces/channels.ts'
import { callAs } from '../testing.ts'
import { createGroup, enterGroup, ownGroups, postMessage } from './groups.ts'

const backend = await startServer({ port: 0 })
afterAll(backend.close)
const { api, demo: { users, industry } } = backend
const [gu, zhou, zhao] = [await callAs(backend, '顾明远'), await callAs(backend, '周雅宁'), await callAs(backend, '赵一航')]

function groupOfGu() {
  const { id } = createGroup(api, '验收小组')
  enterGroup(api, users.gu.id, id, true)
  return id
}

test('a group that an area owns changes only through that area', async () => {
  const id = groupOfGu()
  enterGroup(api, users.zhou.id, id)
  ownGroups(api, groupId => groupId === id ? { id: 1 } : undefined, userId => userId === users.zhou.id)
  await expect(gu(quitGroup, { id })).rejects.toThrow('由所属空间或合约决定')
  await expect(gu(deleteGroup, { id })).rejects.toThrow('由所属空间或合约决定')
  await expect(gu(renameGroup, { id, name: '新名字' })).rejects.toThrow('由所属空间或合约决定')
  await expect(gu(inviteToGroup, { groupId: id, friendIds: [users.lin.id] })).rejects.toThrow('由所属空间或合约决定')
  await zhou(quitGroup, { id })
  await expect(zhou(getGroup, { id })).rejects.toThrow('您不在该群聊中')
})

test('a group whose owner quits passes to the longest-standing member', async () => {
  const id = groupOfGu()
  for (const { id: userId } of [users.zhou, users.lin]) enterGroup(api, userId, id)
  await gu(quitGroup, { id })
  await zhou(renameGroup, { id, name: '新名字' })
  expect(await zhou(getGroup, { id })).toMatchObject({ name: '新名字', ownerId: users.zhou.id })
})

test('in a group everybody goes by the name that he bears at its place', async () => {
  const { contracts: { liaison }, spaces: { alliance } } = backend.demo
  users.wang.nickName = '山野'
  const nameIn = async (groupId: number) => {
    postMessage(api, { groupId, sendId: users.wang.id, content: '收到' })
    const [message] = await gu(getGroupHistory, { groupId, maxId: Number.MAX_SAFE_INTEGER, size: 1 })
    return message!.sendNickName
  }
  expect(await nameIn(allMembersChannelOf(api, alliance.node.id).groupId), 'in an organisation, by his choice').toBe('山野')
  expect(await nameIn(liaison.groupId), 'in a contract').toBe('王启明')
})

test('a member invites only friends, who see nothing from before they came and manage nothing', async () => {
  const groupId = groupOfGu()
  postMessage(api, { groupId, sendId: users.gu.id, content: '之前的话' })
  await expect(gu(inviteToGroup, { groupId, friendIds: [users.zhou.id, users.zhao.id] })).rejects.toThrow('对方不是您的好友')
  await expect(zhou(getGroup, { id: groupId })).rejects.toThrow('您不在该群聊中')

  await gu(inviteToGroup, { groupId, friendIds: [users.zhou.id] })
  expect(await zhou(getGroupHistory, { groupId, maxId: Number.MAX_SAFE_INTEGER, size: 30 })).toEqual([])
  await expect(zhou(deleteGroup, { id: groupId })).rejects.toThrow('仅向群管理员开放')
})

const question = { name: '咨询', bizName: '假名字', bizType: TalkType.CONSULTING, bizId: industry.lead.id, sendId: users.zhao.id, recvId: users.gu.id }

test.each([
  ['an invented thing', { bizId: 1 }],
  ['a thing of another kind', { bizType: TalkType.TRADE_CHANCE }],
  ['what somebody else has published', { recvId: users.zhou.id }],
])('no talk begins about %s', async (_, change) => {
  await expect(zhao(createBusinessTalk, { ...question, ...change })).rejects.toThrow('沟通的内容不存在或已下架')
})

test('the asker leaves a talk and can return, while the publisher ends it for good', async () => {
  const { id, bizName } = await zhao(createBusinessTalk, question)
  expect(bizName).toBe(industry.lead.projectName)
  await zhao(deleteGroup, { id })
  expect(await zhao(findExistingTalk, question)).toBeNull()
  expect(await gu(getGroup, { id })).toMatchObject({ quit: false })
  expect(await zhao(createBusinessTalk, question)).toMatchObject({ id })

  await gu(deleteGroup, { id })
  expect((await zhao(createBusinessTalk, question)).id).not.toBe(id)
})

test('a blocked person can neither begin a talk nor write in an earlier one', async () => {
  const { id: groupId } = await zhao(createBusinessTalk, question)
  await gu(addToBlacklist, { userId: users.zhao.id })
  await expect(zhao(createBusinessTalk, { ...question, bizType: TalkType.TRADE_CHANCE, bizId: backend.demo.business.opportunities.cabinets.id })).rejects.toThrow('对方已拒收')
  await expect(zhao(sendGroupMessage, { groupId, type: MessageType.TEXT, content: '在吗' })).rejects.toThrow('对方已拒收')
})
