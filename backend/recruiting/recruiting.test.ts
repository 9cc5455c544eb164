/*
 * Follows invitations through a started backend: publishing, delisting, replying, and what becomes
 * of the contract that a reply opens. Each test has its own server and three callers, of whom Gu
 * manages the demo invitations, Lin replies for an enterprise and the outsider replies as a
 * natural person. Some steps bypass the calls and change contracts or roles directly on
 * backend.api, to bring about a state that the calls must then reflect.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { checkReply, CommunicationStatus, createInvitation, findCommunicationRecords, findEcologicalInvitations } from '@/api/recruitInvitation'
import { findSpaceInvitations, getInvitation, getOpenPositions, InviteStatus, RecruitType, replyToInvitation } from '@/api/recruitInvitation'
import { setInviteStatus, updateInvitation } from '@/api/recruitInvitation'
import { Capacity, Role } from '@/api/space'
import { agentsOf, getContract } from '../contracts/contracts.ts'
import { dissolveContract } from '../contracts/members.ts'
import { startServer, type Backend } from '../server.ts'
import { signContract } from '../signing/signContract.ts'
import { serviceEnterprise } from '../spaces/identities.ts'
import { setRole } from '../spaces/memberships.ts'
import { Spaces } from '../spaces/spaces.ts'
import { callAs, type Caller } from '../testing.ts'

let backend: Backend
let gu: Caller, lin: Caller, outsider: Caller
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  gu = await callAs(backend, '顾明远')
  lin = await callAs(backend, '林嘉树')
  outsider = await callAs(backend, '赵一航')
})
afterEach(() => backend.close())

/**
 * The reply of someone who acts for himself, which names the service enterprise as his entId.
 */
const asPerson = (inviteId: number) => ({ inviteId, replyUserId: '', entId: serviceEnterprise.entId, isInternal: Capacity.NATURAL_PERSON })
/**
 * The reply of an employee for Hengyue. It reads the backend when called, because each test has a
 * new one.
 */
const forHengyue = (inviteId: number) => ({ inviteId, replyUserId: '', entId: backend.demo.spaces.hengyue.node.id, isInternal: Capacity.EMPLOYEE })
const agentIds = (contractId: number) => agentsOf(backend.api, contractId).map(({ party, userId }) => [party, userId])

test('only holders of the tool publish and manage, and only in their own kind of space', async () => {
  const { id, spaceId } = backend.demo.recruiting.upkeep
  const draft = (await gu(getInvitation, { id }))!
  // The attempts are functions, so each starts in its turn and its rejection is awaited at once.
  // Lin's update is of a listed invitation, yet he must hear about the tool and not about
  // delisting, so that check has to come first. Gu fails just with the last one, where the type
  // does not fit his space.
  for (const attempt of [
    () => lin(createInvitation, draft),
    () => lin(updateInvitation, draft),
    () => lin(setInviteStatus, { id, inviteStatus: InviteStatus.DELISTED }),
    () => outsider(findSpaceInvitations, { inviteType: RecruitType.PARTNER, spaceId, current: 1 }),
    () => lin(findCommunicationRecords, { inviteId: id, current: 1 }),
    () => gu(createInvitation, { ...draft, inviteType: '0', opeType: 0 }),
  ]) await expect(attempt()).rejects.toThrow('工具使用权限')
  await expect(gu(createInvitation, { ...draft, business: '' })).rejects.toThrow('请填写经营业态')

  // The draft names Lin as the signer, but the publisher becomes the representative whatever the
  // draft says.
  const created = await gu(createInvitation, { ...draft, signUserId: backend.demo.users.lin.id })
  expect(await outsider(getInvitation, { id: created! })).toMatchObject({ signUserName: '顾明远', entSpaceName: '上海启明储能科技有限公司' })
  // The same invitation shows two pictures to Gu and none to the outsider.
  expect(draft.inviteUserHeaderImgList).toHaveLength(2)
  expect((await outsider(getInvitation, { id }))!.inviteUserHeaderImgList).toEqual([])
})

test('a delisted invitation is hidden and takes no replies, and saving it lists it again', async () => {
  const { id, spaceId } = backend.demo.recruiting.outreach
  const { energy } = backend.demo.platform.industries
  const findNames = async (industryId: number) =>
    (await outsider(findEcologicalInvitations, { inviteType: 0, industryId, current: 1 })).data.map(row => row.ecologicalInviteResp.inviteName)
  // The draft is loaded while the invitation is still listed, as it can be read in the app before
  // delisting.
  const edited = { ...(await gu(getInvitation, { id }))!, inviteName: '园区顾问' }
  await expect(gu(updateInvitation, edited)).rejects.toThrow('请先下架')

  await gu(setInviteStatus, { id, inviteStatus: InviteStatus.DELISTED })
  expect(await findNames(energy.id)).not.toContain('园区推广专员')
  expect(await outsider(getOpenPositions, { inviteType: RecruitType.ECOLOGICAL, id: spaceId })).not.toContainEqual(expect.objectContaining({ id }))
  // To the outsider a delisted invitation looks like one that does not exist: the answer is null,
  // not a refusal.
  expect(await outsider(getInvitation, { id })).toBeNull()
  await expect(outsider(replyToInvitation, asPerson(id))).rejects.toThrow('已下架')

  await gu(updateInvitation, edited)
  expect(await findNames(energy.id)).toContain('园区顾问')
  // Another industry finds nothing, which shows that the search above matched by industry and not
  // merely by status.
  expect(await findNames(energy.id + 1)).toEqual([])
})

test('a natural person replies to a position once, and the record follows his contract', async () => {
  const { id: inviteId, nodeId } = backend.demo.recruiting.outreach
  const findStatuses = async () => (await gu(findCommunicationRecords, { inviteId, current: 1 })).data.map(({ status }) => status)
  expect(await outsider(checkReply, asPerson(inviteId))).toBeNull()
  const id = await outsider(replyToInvitation, asPerson(inviteId))
  // A second reply opens no second contract: checking and replying both give the id of the first.
  expect([await outsider(checkReply, asPerson(inviteId)), await outsider(replyToInvitation, asPerson(inviteId))]).toEqual([id, id])

  const contract = getContract(backend.api, id)
  expect(contract).toMatchObject({ type: 'CONT_ORG_JOB', partyaId: nodeId, name: '园区推广专员（赵一航）' })
  // The reply alone already makes him a temporary member of the node, before anything is signed.
  expect(new Spaces(backend.api).roleAt(contract.holderId!, nodeId)).toBe(Role.TEMPORARY_USER)
  expect(await findStatuses()).toEqual([CommunicationStatus.DRAFTING])

  signContract(backend.api, contract)
  // Lin's reply opens a contract of its own, which is dissolved at once. Nothing here touches the
  // replies themselves, so both statuses must come from the contracts.
  dissolveContract(backend.api, getContract(backend.api, await lin(replyToInvitation, forHengyue(inviteId))))
  // The newest reply stands first: Lin's cancelled one, then the outsider's signed one.
  expect(await findStatuses()).toEqual([CommunicationStatus.CANCELLED, CommunicationStatus.SIGNED])
})

test('a partner replies for his enterprise, and gets a project contract with a new work unit', async () => {
  const { recruiting: { trading }, users, spaces: { qiming, hengyue } } = backend.demo
  // Three ways to be turned away: as a natural person, for an enterprise that does not employ him,
  // and by replying to one's own invitation.
  await expect(outsider(replyToInvitation, asPerson(trading.id))).rejects.toThrow('自然人身份无法担任签约代表')
  await expect(outsider(replyToInvitation, forHengyue(trading.id))).rejects.toThrow('不是该认证企业的员工')
  await expect(gu(checkReply, asPerson(trading.id))).rejects.toThrow('自己发布')

  const contract = getContract(backend.api, await lin(replyToInvitation, forHengyue(trading.id)))
  expect(contract).toMatchObject({ type: 'CONT_PRO', partyaEntId: qiming.node.id, partybEntId: hengyue.node.id })
  expect(agentIds(contract.id)).toEqual([['PARTY_A', users.gu.id], ['PARTY_B', users.lin.id]])
  // Party B is a new node below the one that published. It is named after the invitation and stays
  // unsigned for now.
  expect(new Spaces(backend.api).getNode(contract.partybId)).toMatchObject({ name: '售电服务', parentId: trading.nodeId, isSigned: false })
})

test('an invitation passes to another governor when its representative is dismissed', async () => {
  const { recruiting: { outreach }, users: { gu: former, wang }, spaces: { alliance } } = backend.demo
  const memberOf = (userId: number) => new Spaces(backend.api).memberAt(userId, alliance.node.id)!
  // Wang becomes a governor before Gu is dismissed, so that somebody is there to take over.
  setRole(backend.api, memberOf(wang.id), Role.MANAGER)
  setRole(backend.api, memberOf(former.id), Role.USER)
  expect(agentIds(await outsider(replyToInvitation, asPerson(outreach.id)))).toContainEqual(['PARTY_A', wang.id])
})
