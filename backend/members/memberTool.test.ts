import { afterEach, beforeEach, expect, test } from 'vitest'
import { getUserIdentity } from '@/api/joining'
import {
  ChangeType,
  findMemberChanges,
  findToolMembers,
  getAgentInfo,
  getMemberCount,
  MemberState,
  modifyInternal,
  TargetRole,
  userRoleModify,
} from '@/api/memberTool'
import { Capacity, GovernanceModel, Role } from '@/api/space'
import { getScannedCard } from '@/api/spaceCard'
import { findSpaceMembers } from '@/api/spaceMember'
import { castVote, RoleChangeType, VoteChoice } from '@/api/vote'
import { startServer, type Backend } from '../server.ts'
import type { Node, Space } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { callAs } from '../testing.ts'

let backend: Backend
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

interface Place { space: Space, node: Node }
const [gu, zhou, lin, wang, chen] = [1, 2, 3, 4, 5] as const
const firstPage = ({ space, node }: Place) => ({ spaceId: space.id, opeId: node.id, spaceType: space.kind, current: 1, joinTimeSort: null })
const memberOf = ({ node }: Place, userId: number) => new Spaces(backend.api).memberAt(userId, node.id)
/** Always claims that a governor decides alone. */
const change = (place: Place, userId: number, roleKey: TargetRole) =>
  ({ memberId: memberOf(place, userId)!.id, roleKey, governanceModel: GovernanceModel.GOVERNOR_DECIDES })

test('a governor who decides alone changes a member at once, and the member and the log hear of it', async () => {
  const { alliance } = backend.demo.spaces
  const governor = await callAs(backend, '顾明远')
  for (const role of [TargetRole.MANAGER, TargetRole.USER, TargetRole.OTHER]) expect(await governor(userRoleModify, change(alliance, wang, role))).toBeNull()

  expect(memberOf(alliance, wang)).toBeUndefined()
  const notices = backend.api.world.table('notices').filter(({ userId }) => userId === wang)
  expect(notices.slice(-3).map(({ templateType }) => templateType)).toEqual(['SZZLR', 'YCZLR', 'YCSZKJ'])
  const { data } = await governor(findMemberChanges, { ...firstPage(alliance), changeType: ChangeType.ROLE_CHANGED, pageSize: 2 })
  expect(data).toMatchObject([{ nickName: '王启明', changeDetailTypeText: '免去治理人', operateNickName: '顾明远' }, { changeDetailTypeText: '设为治理人' }])
})

test('naming another governance model does not skip the vote', async () => {
  const { solar } = backend.demo.settings
  const governor = await callAs(backend, '顾明远')
  const { voteId, memberState } = (await governor(userRoleModify, change(solar, lin, TargetRole.MANAGER)))!
  const listed = async () => (await governor(findToolMembers, firstPage(solar))).data.find(({ userId }) => userId === lin)

  expect(memberState).toBe(MemberState.UNDER_VOTE)
  expect(await listed()).toMatchObject({ roleKey: Role.USER, digitalSpaceMemberOperateRespList: [{ operateType: RoleChangeType.APPOINT, voteId }] })
  for (const name of ['周雅宁', '王启明']) await (await callAs(backend, name))(castVote, { voteId, optionType: VoteChoice.AGREE, optionContent: '' })
  expect(await listed()).toMatchObject({ roleKey: Role.MANAGER, memberState: MemberState.NORMAL, digitalSpaceMemberOperateRespList: [] })
})

test.each([
  ['a holder of the tool who is no governor', '周雅宁', 'qiming', zhou, TargetRole.MANAGER, '您不是治理人'],
  ['the governor of another space', '王启明', 'qiming', zhou, TargetRole.MANAGER, '您不是治理人'],
  ['a removal from an enterprise', '顾明远', 'qiming', zhou, TargetRole.OTHER, '不支持移除'],
  ['an external member as governor', '顾明远', 'qiming', chen, TargetRole.MANAGER, '不是空间的正式成员'],
  ['a change to a temporary member', '顾明远', 'qiming', lin, TargetRole.MANAGER, '不在空间内'],
  ['the dismissal of the last governor', '顾明远', 'alliance', gu, TargetRole.USER, '唯一的治理人'],
] as const)('%s is refused', async (_, name, spaceName, userId, role, message) => {
  const caller = await callAs(backend, name)
  await expect(caller(userRoleModify, change(backend.demo.spaces[spaceName], userId, role))).rejects.toThrow(message)
})

test('a signing representative is named with his contracts and cannot be removed', async () => {
  const { shanghai } = backend.demo.spaces
  const governor = await callAs(backend, '顾明远')
  const { contractList } = await governor(getAgentInfo, { sourceType: 'ORG', partyId: shanghai.node.id, userId: zhou })
  expect(contractList!.map(({ contName }) => contName)).toEqual(['上海分会共建合约'])
  await expect(governor(userRoleModify, change(shanghai, zhou, TargetRole.OTHER))).rejects.toThrow('签约代表')
})

test('an external member becomes an employee, and the filters follow', async () => {
  const { qiming } = backend.demo.spaces
  const [governor, member] = [await callAs(backend, '顾明远'), await callAs(backend, '陈思雨')]
  const externals = async () => (await governor(findToolMembers, { ...firstPage(qiming), roleKey: Role.USER, isInternal: Capacity.NATURAL_PERSON })).data
  const { id } = memberOf(qiming, chen)!

  expect(await externals()).toMatchObject([{ userId: chen }])
  await expect(member(modifyInternal, { id })).rejects.toThrow('您不是治理人')
  await expect(member(findToolMembers, firstPage(qiming))).rejects.toThrow('暂无成员管理工具使用权限')
  await expect(member(findMemberChanges, firstPage(qiming))).rejects.toThrow('非空间正式成员')
  await governor(modifyInternal, { id })
  expect(await externals()).toEqual([])
  expect(await member(getUserIdentity, firstPage(qiming))).toMatchObject({ entId: qiming.node.id })
})

test('the tool, the list and the card count the same members, without those who are only there to sign', async () => {
  const { contracts: { engineer }, spaces: { qiming: { space, node } } } = backend.demo
  // A name that is only proposed in an amendment names no position.
  engineer.name = '总经理岗位合约'
  expect(new Spaces(backend.api).roleAt(lin, node.id)).toBe(Role.TEMPORARY_USER)
  const governor = await callAs(backend, '顾明远')
  const place = { spaceId: space.id, opeId: node.id, spaceType: space.kind }
  const { memberCount } = await governor(getMemberCount, place)
  expect(await governor(getScannedCard, place)).toMatchObject({ memberCount })
  const { data, totalCount } = await governor(findSpaceMembers, { ...place, roleKey: '', joinTimeSort: '', current: 1, pageSize: 100 })
  expect(totalCount).toBe(memberCount)
  expect(data.map(({ userId }) => userId)).not.toContain(lin)
  expect(data.flatMap(({ contractRespList }) => contractRespList ?? [])).toContainEqual({ id: engineer.id, contName: '电气工程师岗位合约' })
})
