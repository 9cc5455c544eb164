import { afterEach, beforeEach, expect, test } from 'vitest'
import { CredentialType } from '@/api/credential'
import { answerQrApplyJoin, answerSpaceInvitation, applyJoin, getUserIdentity, inviteToSpace, JoinAnswer, JoinOutcome } from '@/api/joining'
import { getQrRecord, insertQrRecord } from '@/api/qrCode'
import { AccessRule, Capacity, getSpaceContent, Role, SpaceType } from '@/api/space'
import { createJoinCode, getSpaceCard } from '@/api/spaceCard'
import { getJoinedIndustries, getMemberships } from '@/api/spaceMember'
import { AuthStatus, NameType } from '@/api/user'
import { peopleOfGroup } from '../chats/groups.ts'
import { validCredentialsOf } from '../credentials/credentials.ts'
import { findTodos } from '../notices/todos.ts'
import { startServer, type Backend } from '../server.ts'
import { callAs } from '../testing.ts'
import { allMembersChannelOf, governorsChannelOf } from './channels.ts'
import { applyToJoin } from './joining.ts'
import { join, leave, setRole } from './memberships.ts'
import { Spaces } from './spaces.ts'
import { addNode, foundSpace } from './structure.ts'

/**
 * These ids must agree with the demo users, because the tests mix them with sign-ins by name for
 * the same people.
 */
const [gu, zhou, lin, wang, chen, zhao] = [1, 2, 3, 4, 5, 6] as const

let backend: Backend
// Port 0 lets the operating system pick a free port, so servers of parallel test files don't
// collide.
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

/** A project of 顾明远 with one work unit, and nobody else in it. */
function foundProject(accessRule: AccessRule = AccessRule.FREE, approverIds: number[] = []) {
  // The founder is the only governor. The defaults let people join freely; tests about approval
  // pass their own rule and approvers.
  const { api } = backend
  const { space, node } = foundSpace(api, { userId: gu, kind: SpaceType.PROJECT, name: '试验项目', accessRule, approverIds })
  const unit = addNode(api, { spaceId: space.id, parent: node, name: '试验组', isSigned: true })
  return { api, spaces: new Spaces(api), space, node, unit, place: { spaceId: space.id, opeId: node.id, spaceType: space.kind } }
}

test('channels, credentials and the change log follow a member from signing to leaving', () => {
  const { api, space, node } = foundProject()
  // A function rather than a value, since the same question is asked again after every step.
  const standing = () => ({
    channels: [allMembersChannelOf, governorsChannelOf].map(find => peopleOfGroup(api, find(api, node.id).groupId).some(({ userId }) => userId === zhou)),
    credentials: validCredentialsOf(api, zhou, space.id).map(({ type }) => type),
  })

  // `join` returns the stored row, and later changes are made to that same object. `member`
  // therefore stays current through the raise, the appointment and the dismissal.
  const member = join(api, { userId: zhou, nodeId: node.id, role: Role.TEMPORARY_USER })
  expect(standing()).toEqual({ channels: [false, false], credentials: [] })
  // Joining again with the default full role raises the temporary member. The log records this as
  // an invitation, because `byId` is given.
  join(api, { userId: zhou, nodeId: node.id, byId: gu })
  setRole(api, member, Role.MANAGER, gu)
  // Asking for a weaker role than the present one changes nothing, so she remains a governor and
  // no log entry is added.
  join(api, { userId: zhou, nodeId: node.id, role: Role.TEMPORARY_USER })
  expect(standing()).toEqual({ channels: [true, true], credentials: [CredentialType.ADMISSION, CredentialType.GOVERNANCE] })
  setRole(api, member, Role.USER, gu)
  expect(standing()).toEqual({ channels: [true, false], credentials: [CredentialType.ADMISSION] })
  leave(api, member, gu)
  expect(standing()).toEqual({ channels: [false, false], credentials: [] })

  const isHers = (row: { userId: number, spaceId: number }) => row.userId === zhou && row.spaceId === space.id
  // The entries are invited, appointed, dismissed and removed, in that order. The first join is
  // absent because the log leaves temporary members out, and the third because it raised nothing.
  expect(api.world.table('memberChanges').filter(isHers).map(({ detail }) => detail)).toEqual([3, 6, 5, 7])
  // Both credential rows outlive the membership, although neither is valid any longer.
  expect(api.world.table('credentials').filter(isHers)).toHaveLength(2)
})

test('the last governor and the authorised person stay', () => {
  const { api, spaces, node, unit } = foundProject()
  expect(() => setRole(api, spaces.memberAt(gu, node.id)!, Role.USER)).toThrow('唯一的治理人')
  // Joining the unit as its governor also makes him a plain member of the project's root.
  join(api, { userId: zhou, nodeId: unit.id, role: Role.MANAGER })
  // Leaving the root would end the unit's membership too, so what holds him in the unit blocks
  // this as well. The message names the unit, not the project.
  expect(() => leave(api, spaces.memberAt(zhou, node.id)!)).toThrow('「试验组」唯一的治理人')

  const { qiming } = backend.demo.spaces
  // A second governor is needed here: otherwise the rule about the last governor would answer
  // first, and the one about the authorised person would not be reached.
  setRole(api, spaces.memberAt(zhou, qiming.node.id)!, Role.MANAGER)
  expect(() => setRole(api, spaces.memberAt(gu, qiming.node.id)!, Role.USER)).toThrow('授权人')
})

test('joining by the card of a work unit joins the project, and leaving the project leaves the unit', async () => {
  const { api, spaces, space, node, unit } = foundProject()
  const [governor, guest] = [await callAs(backend, '顾明远'), await callAs(backend, '赵一航')]
  const { qrCode } = (await governor(createJoinCode, { spaceId: space.id, opeId: unit.id }))!
  expect(await guest(applyJoin, { qrCode })).toBe(JoinOutcome.JOINED)
  // Asked without a node, the space answers with its root. This shows that scanning the unit's
  // code also created the root membership, with an ordinary role.
  expect(await guest(getSpaceContent, { spaceId: space.id })).toMatchObject({ opeId: node.id, roleKey: Role.USER })

  // The root's membership is the one given up, and the empty list shows that the unit's went with
  // it.
  leave(api, spaces.memberAt(zhao, node.id)!)
  expect(spaces.membershipsOf(zhao, space.id)).toEqual([])
})

test('a membership keeps the identity that was chosen, and only a true one', async () => {
  const { api, node, place } = foundProject()
  const { qiming, hengyue } = backend.demo.spaces
  const [governor, employee, freelancer] = [await callAs(backend, '顾明远'), await callAs(backend, '林嘉树'), await callAs(backend, '王启明')]
  await governor(inviteToSpace, { ...place, userIdSet: [lin, wang] })
  // Looks for the invitation to the root node, as that is where `place` points.
  const agree = (userId: number) =>
    ({ result: JoinAnswer.AGREE, inviteId: api.world.table('invitations').find(row => row.userId === userId && row.nodeId === node.id)!.id })

  // A refused identity must not use up the invitation: the next line answers the same one
  // successfully with another enterprise.
  await expect(employee(answerSpaceInvitation, { ...agree(lin), entId: qiming.node.id })).rejects.toThrow('请重新选择身份')
  await employee(answerSpaceInvitation, { ...agree(lin), entId: hengyue.node.id })
  await freelancer(answerSpaceInvitation, { ...agree(wang), isInternal: Capacity.NATURAL_PERSON })

  expect(await employee(getUserIdentity, place)).toMatchObject({ entId: hengyue.node.id, spaceId: hengyue.space.id, name: '苏州恒岳电气有限公司' })
  expect(await freelancer(getUserIdentity, place)).toBeNull()
  // `toMatchObject` compares an array's length too, so this also rules out any further member.
  expect(await governor(getMemberships, place)).toMatchObject([{ userId: gu }, { userId: lin, entId: hengyue.node.id }, { userId: wang }])
})

// The project is free to join and the scanner already belongs to it, so the outcome depends on the
// code's maker alone. The first counts as a full member of the unit, the second through
// `governorsOf`. The third belongs only to the root, and the fourth has no standing left.
test.each([
  ['a member of the unit', lin, JoinOutcome.JOINED],
  ['the governor of its project, while the unit has none', gu, JoinOutcome.JOINED],
  ['the scanning member himself, who works in another unit', zhou, JoinOutcome.AWAITS_APPROVAL],
  ['someone who has been removed since', wang, JoinOutcome.AWAITS_APPROVAL],
])('the code of a work unit that was made by %s', async (_, makerId, outcome) => {
  const { api, spaces, node, unit } = foundProject()
  for (const userId of [lin, wang]) join(api, { userId, nodeId: unit.id })
  join(api, { userId: zhou, nodeId: node.id })
  const [maker, scanner] = [await callAs(backend, spaces.users.get(makerId)!.nickName), await callAs(backend, '周雅宁')]
  const { qrCode } = (await maker(createJoinCode, { opeId: unit.id }))!
  // The removal comes after the code is made and before it is scanned, because the maker's
  // standing is judged at the scan. Leaving the root takes him out of the unit as well.
  leave(api, spaces.memberAt(wang, node.id)!)

  expect(await scanner(applyJoin, { qrCode })).toBe(outcome)
  expect(!!spaces.memberAt(zhou, unit.id)).toBe(outcome === JoinOutcome.JOINED)
})

test('nobody invites himself, and an unused invitation does not bring a removed member back', async () => {
  const { api, node, place } = foundProject()
  const [governor, guest] = [await callAs(backend, '顾明远'), await callAs(backend, '陈思雨')]
  await expect(governor(inviteToSpace, { ...place, userIdSet: [gu] })).rejects.toThrow('不能邀请自己')

  await governor(inviteToSpace, { ...place, userIdSet: [chen] })
  // The newest row is the invitation just sent, as the one before it was refused.
  const inviteId = api.world.table('invitations').all().at(-1)!.id
  // He joins by another way and leaves again, after which the earlier invitation counts as
  // settled.
  leave(api, join(api, { userId: chen, nodeId: node.id }))
  await expect(guest(answerSpaceInvitation, { inviteId, result: JoinAnswer.AGREE })).rejects.toThrow('已处理')
})

test('named approvers admit people, and the governors do when the last of them has left', async () => {
  const { api, spaces, space, node } = foundProject(AccessRule.NAMED_APPROVERS, [zhou])
  const approver = join(api, { userId: zhou, nodeId: node.id })
  const answer = { result: JoinAnswer.AGREE, businessGroup: applyToJoin(api, zhao, node.id).id }
  const waiting = () => [gu, zhou].map(userId => findTodos(api, { userId, spaceId: space.id, isOpen: true }).length)
  const governor = await callAs(backend, '顾明远')

  expect(waiting()).toEqual([0, 1])
  await expect(governor(answerQrApplyJoin, answer)).rejects.toThrow('无法审批')
  leave(api, approver)
  expect(waiting()).toEqual([1, 0])
  await governor(answerQrApplyJoin, answer)
  expect(spaces.roleAt(zhao, node.id)).toBe(Role.USER)
  // A second answer is refused even from someone entitled to approve, because a settled
  // application is checked before the approver's right.
  await expect(governor(answerQrApplyJoin, { ...answer, result: JoinAnswer.REFUSE })).rejects.toThrow('已由其他治理人处理')
})

test('the content of a code cannot be found by counting', async () => {
  const owner = await callAs(backend, '顾明远')
  const id = String(await owner(insertQrRecord, { qrContent: 'type=2&qrCode=secret' }))
  // The row's own id is not the one handed out. Neither the call nor the redirect may give the
  // content away for it.
  const rowId = String(backend.api.world.table('qrContents').all().at(-1)!.id)
  expect(await owner(getQrRecord, { id })).toMatchObject({ qrContent: 'type=2&qrCode=secret' })
  await expect(owner(getQrRecord, { id: rowId })).rejects.toThrow('二维码已失效')
  expect((await backend.server.inject(`/h5/openApp?params=${rowId}`)).headers.location).not.toContain('secret')
})

test('without ids all joined industries are answered, the one with a contract first', async () => {
  const { space, node } = backend.demo.spaces.qiming
  const member = await callAs(backend, '周雅宁')
  const joined = await member(getJoinedIndustries, { spaceId: space.id, opeId: node.id, spaceType: space.kind, ids: [] })
  expect(joined![0]).toMatchObject({ name: '新能源', contracts: [{ contName: '储能产业运营服务合约' }] })
})

test('an enterprise joins an industry when its employee works there, and lists only that industry\'s contracts under it', async () => {
  const { api, demo } = backend
  const { space, node } = demo.spaces.qiming
  const place = { spaceId: space.id, opeId: node.id, spaceType: space.kind }
  // A new industry has no spaces yet, so the project founded below accounts for the whole rise in
  // the count.
  const industry = api.world.table('industries').add({ name: '海洋工程', cardImg: '' })
  const member = await callAs(backend, '周雅宁')
  const countBefore = (await member(getSpaceCard, place))!.industryCount!

  // The founder enters as an employee of the enterprise, which is what ties the enterprise to the
  // new industry.
  foundSpace(api, { userId: zhou, kind: SpaceType.PROJECT, name: '试验项目', industryId: industry.id, identity: { isInternal: Capacity.EMPLOYEE, entId: node.id } })
  expect(await member(getSpaceCard, place)).toMatchObject({ industryCount: countBefore + 1 })
  expect(await member(getJoinedIndustries, { ...place, ids: [industry.id] })).toMatchObject([{ name: '海洋工程', industryNumber: 1, contracts: [] }])
})

// The nickname is set in all cases, so the first two show that projects and enterprises prefer the
// real name. The third falls back to the nickname for an unverified user, and in an organisation
// the member's own setting decides.
test.each([
  [SpaceType.PROJECT, {}, '顾明远'],
  [SpaceType.ENTERPRISE, {}, '顾明远'],
  [SpaceType.PROJECT, { authStatus: AuthStatus.UNVERIFIED }, '老顾'],
  [SpaceType.ORGANISATION, { dsUserNameType: NameType.NICKNAME }, '老顾'],
  [SpaceType.ORGANISATION, { dsUserNameType: NameType.REAL_NAME }, '顾明远'],
])('a space of kind %i shows a member with %o as %s', async (kind, settings, shown) => {
  Object.assign(backend.demo.users.gu, { nickName: '老顾', ...settings })
  const { space, node } = foundSpace(backend.api, { userId: gu, kind, name: '试验空间' })
  const governor = await callAs(backend, '顾明远')
  expect(await governor(getMemberships, { spaceId: space.id, opeId: node.id, spaceType: kind })).toMatchObject([{ nickName: shown }])
})
