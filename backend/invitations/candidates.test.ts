import { afterAll, beforeAll, expect, test } from 'vitest'
import { findProjectUnits, ProType, queryUser, type PlaceQuery } from '@/api/invite'
import { JoinAnswer } from '@/api/joining'
import { Capacity, SpaceType } from '@/api/space'
import { startServer, type Backend } from '../server.ts'
import { answerInvitation, inviteToSpace } from '../spaces/joining.ts'
import { leave } from '../spaces/memberships.ts'
import { Spaces } from '../spaces/spaces.ts'
import { callAs } from '../testing.ts'

let backend: Backend
beforeAll(async () => {
  backend = await startServer({ port: 0 })
})
afterAll(() => backend.close())

async function list(name: string, query: Partial<PlaceQuery>) {
  const caller = await callAs(backend, name)
  const usual = { selectType: 'SPACE', spaceType: SpaceType.ENTERPRISE, opeSpaceType: '2', partyType: 'PARTY_A', joinTargetType: 'JOIN_TO_CONTRACT' } as const
  const { queryUserList, ableJoinMemberCount } = (await caller(queryUser, { ...usual, ...query }))!
  return { people: Object.fromEntries(queryUserList!.map(person => [person.nickName, person])), ableJoinMemberCount }
}

test('an enterprise lists its members with their standing, and its external ones unless they are left out', async () => {
  const { spaces: { qiming }, contracts } = backend.demo
  const query = { spaceId: qiming.space.id, opeId: qiming.node.id, contractId: contracts.siteManager.id }
  const { people, ableJoinMemberCount } = await list('顾明远', query)
  expect(people).toMatchObject({
    顾明远: { isManager: true, isAuthPerson: true, isExists: true },
    周雅宁: { inOpe: true, isExists: false },
    陈思雨: { isInternal: true },
  })
  expect(people, 'a temporary member').not.toHaveProperty('林嘉树')
  expect(ableJoinMemberCount).toBe(19)
  expect((await list('顾明远', { ...query, isInternal: Capacity.EMPLOYEE })).people).not.toHaveProperty('陈思雨')
})

test('friends are marked by the node and the contract that they are asked into', async () => {
  const { spaces: { hengyue }, contracts } = backend.demo
  const { people } = await list('王启明', { selectType: 'FRIEND', opeId: hengyue.node.id, contractId: contracts.consultant.id })
  expect(people).toMatchObject({ 顾明远: { inOpe: false, isInviteing: true } })
})

test('a plain member is offered as the next representative of his own party only', async () => {
  const { spaces: { qiming }, contracts: { purchase }, users: { zhou } } = backend.demo
  const contractId = purchase.id
  expect((await list('顾明远', { spaceId: qiming.space.id, contractId })).people).toMatchObject({ 顾明远: { isExists: true }, 周雅宁: { isExists: false } })
  const byPhone = { selectType: 'PHONE', phoneNo: zhou.phoneNo, partyType: 'PARTY_B', contractId } as const
  expect((await list('林嘉树', byPhone)).people).toMatchObject({ 周雅宁: { isExists: true } })
})

test('whoever accepted an invitation and was removed later can be invited again', async () => {
  const { api, demo: { spaces: { storage }, users } } = backend
  const invitation = inviteToSpace(api, users.gu.id, users.zhao.id, storage.node.id)
  const query = { selectType: 'PHONE', phoneNo: users.zhao.phoneNo, opeId: storage.node.id } as const
  expect((await list('顾明远', query)).people).toMatchObject({ 赵一航: { isOpeInviting: true } })
  answerInvitation(api, invitation, JoinAnswer.AGREE)
  leave(api, new Spaces(api).memberAt(users.zhao.id, storage.node.id)!)
  expect((await list('顾明远', query)).people).toMatchObject({ 赵一航: { isOpeInviting: false } })
})

test('nobody lists the people of a space or asks about a contract that he is not in', async () => {
  const { spaces: { qiming, storage }, contracts } = backend.demo
  await expect(list('赵一航', { spaceId: qiming.space.id })).rejects.toThrow('您不在该数字空间内')
  await expect(list('赵一航', { spaceType: SpaceType.PROJECT, opeId: storage.node.id })).rejects.toThrow('您不在该数字空间内')
  await expect(list('赵一航', { selectType: 'FRIEND', contractId: contracts.purchase.id })).rejects.toThrow('您不在该合约内')
})

test('a project\'s founding group is party A\'s, and units that are not signed are left out', async () => {
  const { storage, units } = backend.demo.spaces
  const found = (await (await callAs(backend, '顾明远'))(findProjectUnits, { spaceId: storage.space.id }))!
  expect(found.filter(({ proType }) => proType === ProType.PARTY_A).map(({ id }) => id)).toEqual([storage.node.id])
  expect(found.map(({ id }) => id)).toContain(units.electric.id)
  expect(found.map(({ id }) => id)).not.toContain(units.commerce.id)
})
