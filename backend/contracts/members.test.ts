import { afterEach, beforeEach, expect, test } from 'vitest'
import { findContracts, getContract, getContractBaseInfo, getContractIdentity, startEnterprisePosition, startProjectContract } from '@/api/contract'
import { changeContractRole, disbandContract, disbandParty, quitContract, removeContractMember, type Party } from '@/api/contractMember'
import { getSubject, saveCharter, sendModuleComment } from '@/api/contractModule'
import { answerContractInvitation, inviteToContract, type InviteType } from '@/api/invite'
import { Role } from '@/api/space'
import { AuthStatus } from '@/api/user'
import { findGroupMember } from '../chats/groups.ts'
import { startServer, type Backend } from '../server.ts'
import { signContract } from '../signing/signContract.ts'
import { findModulePlace } from '../signing/testing.ts'
import { Spaces } from '../spaces/spaces.ts'
import { stagesOf } from '../tasks/stages.ts'
import { callAs, type Caller } from '../testing.ts'
import { agentsOf, enterpriseOf } from './contracts.ts'

const ids = { gu: 1, zhou: 2, lin: 3, wang: 4, chen: 5, zhao: 6 }
type Name = keyof typeof ids

let backend: Backend
let as: Record<Name, Caller>
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  const callers = Object.entries(backend.demo.users).map(async ([name, { nickName }]) => [name, await callAs(backend, nickName)])
  as = Object.fromEntries(await Promise.all(callers))
})
afterEach(() => backend.close())

const invite = (by: Name, contractId: number, partyType: Party, inviteType: InviteType, invited: Name) =>
  as[by](inviteToContract, { contractId, partyType, inviteType, userTag: inviteType === 'ADD_MEMBER' ? 'USER' : 'AGENT', inviteItemReqList: [{ userId: ids[invited] }] })

function answer(name: Name, result: 'APPROVED' | 'REJECTED' = 'APPROVED') {
  const { id } = backend.api.world.table('contractInvitations').filter(({ userId }) => userId === ids[name]).at(-1)!
  return as[name](answerContractInvitation, { id, result })
}

async function startWithUnit() {
  const { storage, units } = backend.demo.spaces
  const started = await as.gu(startProjectContract, { partyaId: storage.node.id, partybId: units.commerce.id, spaceId: storage.space.id, contName: '商务合同' })
  return backend.api.world.table('contracts').get(started!.id)!
}

test('the initiator takes one seat and invites to the other; each party takes its representative\'s enterprise', async () => {
  const { qiming, hengyue, units } = backend.demo.spaces
  const contract = await startWithUnit()
  const contractId = contract.id
  await expect(startWithUnit()).rejects.toThrow('已创建')
  expect((await as.gu(getContractIdentity, { id: contractId }))!.memberTagList).toEqual(['INITIATOR'])
  await as.gu(changeContractRole, { contractId, sourceUserId: ids.gu, changeType: 'INITIATOR_2_PARTYA_AGENT' })
  await invite('gu', contractId, 'PARTY_B', 'ADD_AGENT', 'lin')
  await expect(invite('gu', contractId, 'PARTY_B', 'ADD_AGENT', 'wang')).rejects.toThrow('等待对方答复')
  expect(await as.gu(getSubject, { contractId, moduleType: 'SUBJECT' }))
    .toMatchObject({ completeFlag: 'N', partybMemberList: [{ userId: ids.lin, requestStatus: 1 }] })

  await answer('lin')
  expect([enterpriseOf(contract, 'PARTY_A'), enterpriseOf(contract, 'PARTY_B')]).toEqual([qiming.node.id, hengyue.node.id])
  const spaces = new Spaces(backend.api)
  expect(spaces.roleAt(ids.lin, units.commerce.id)).toBe(Role.TEMPORARY_MANAGER)

  await as.gu(disbandParty, { contractId, partyType: 'PARTY_B' })
  expect([enterpriseOf(contract, 'PARTY_B'), findGroupMember(backend.api, ids.lin, contract.groupId), spaces.memberAt(ids.lin, units.commerce.id)])
    .toEqual([undefined, undefined, undefined])
  expect(spaces.roleAt(ids.lin, contract.partyaId)).toBe(Role.USER)
})

test('an initiator who leaves party A accepts its stages no longer', async () => {
  const { id: contractId } = backend.demo.contracts.testingGroup
  const checkerIds = () => stagesOf(backend.api, contractId).flatMap(({ checkers }) => checkers.map(({ userId }) => userId))
  expect(checkerIds()).toContain(ids.gu)
  await as.gu(changeContractRole, { contractId, sourceUserId: ids.gu, changeType: 'INITIATOR_LEAVE_PARTY' })
  expect(checkerIds()).toEqual([])
})

test('a natural person represents no party of a project contract', async () => {
  const { id } = await startWithUnit()
  await invite('gu', id, 'PARTY_B', 'ADD_AGENT', 'zhao')
  await expect(answer('zhao')).rejects.toThrow('自然人身份无法担任签约代表')
})

test.each([
  ['nobody seats the other party\'s representative', 'purchase', 'lin', 'PARTY_A', 'ADD_AGENT', '发起人'],
  ['nor a second one after the signing', 'purchase', 'gu', 'PARTY_A', 'ADD_AGENT', '已签署'],
  ['nor on a seat that is taken', 'testing', 'gu', 'PARTY_B', 'ADD_AGENT', '已有签约代表'],
  ['a party adds nobody to the other', 'testing', 'wang', 'PARTY_A', 'ADD_MEMBER', '无权'],
  ['a plain member replaces no representative', 'purchase', 'zhou', 'PARTY_A', 'CHANGE_AGENT', '更换自己'],
  ['party A takes nobody from outside its space', 'testing', 'gu', 'PARTY_A', 'ADD_MEMBER', '数字空间成员中邀请'],
  ['nor does an organisation\'s seat go to a stranger', 'branch', 'gu', 'PARTY_A', 'CHANGE_AGENT', '数字空间成员中邀请'],
  ['a stranger invites nobody', 'testing', 'zhao', 'PARTY_A', 'ADD_MEMBER', '不在该合约内'],
] as const)('%s', async (_, contract, by, party, inviteType, refusal) => {
  await expect(invite(by, backend.demo.contracts[contract].id, party, inviteType, 'zhao')).rejects.toThrow(refusal)
})

test('a signed contract\'s representative stays until someone of his enterprise takes the seat', async () => {
  const { api, demo } = backend
  const { id } = demo.contracts.purchase
  const agentIds = () => agentsOf(api, id, 'PARTY_B').map(({ userId }) => userId)
  await expect(as.lin(quitContract, { contractId: id, partyType: 'PARTY_B' })).rejects.toThrow('已签署')
  await invite('lin', id, 'PARTY_B', 'CHANGE_AGENT', 'wang')
  expect(agentIds()).toEqual([ids.lin])
  await answer('wang')
  expect([agentIds(), await as.lin(getContractIdentity, { id })]).toEqual([[ids.wang], null])

  await invite('lin', demo.contracts.software.id, 'PARTY_B', 'CHANGE_AGENT', 'zhou')
  await expect(answer('zhou')).rejects.toThrow('须属于该签约方的企业')
})

test('a plain member who is asked to succeed his representative is still listed as a member', async () => {
  const { id: contractId } = backend.demo.contracts.purchase
  await invite('gu', contractId, 'PARTY_A', 'CHANGE_AGENT', 'zhou')
  const { partyaMemberList } = (await as.gu(getSubject, { contractId, moduleType: 'SUBJECT' }))!
  expect(partyaMemberList.find(({ userId }) => userId === ids.zhou)!.memberTagList).toEqual(['AGENT', 'PARTY_A', 'USER'])
})

test('a refused position is dissolved, and whoever refused it learns nothing of its content', async () => {
  const { id: contractId } = (await as.gu(startEnterprisePosition, { partyaId: backend.demo.spaces.qiming.node.id }))!
  await invite('gu', contractId, 'PARTY_B', 'ADD_AGENT', 'zhao')
  await answer('zhao', 'REJECTED')
  expect(await as.gu(getContractBaseInfo, { id: contractId })).toEqual({ isUserInContract: 'Y', isContractExists: 'N', allowEnterContract: 'N' })
  const seen = await as.zhao(getContract, { id: contractId })
  expect(seen!.contractModuleList.filter(module => module.moduleCommonResp)).toEqual([])
})

test('disbanding takes back the invitations and the temporary memberships', async () => {
  const { testing } = backend.demo.contracts
  await invite('wang', testing.id, 'PARTY_B', 'ADD_MEMBER', 'zhao')
  await expect(as.wang(disbandContract, { contractId: testing.id })).rejects.toThrow('发起人')
  await expect(as.wang(removeContractMember, { contractId: testing.id, userId: ids.gu, partyType: 'PARTY_A' })).rejects.toThrow('无权')
  await as.gu(disbandContract, { contractId: testing.id })
  await expect(answer('zhao')).rejects.toThrow('邀请已取消')
  expect(new Spaces(backend.api).membershipsOf(ids.wang, backend.demo.spaces.storage.space.id)).toEqual([])
})

test('signing takes back the invitations that nobody has answered', async () => {
  const { testing } = backend.demo.contracts
  await invite('wang', testing.id, 'PARTY_B', 'ADD_MEMBER', 'zhao')
  signContract(backend.api, testing)
  await expect(answer('zhao')).rejects.toThrow('邀请已取消')
})

test('a person signs under his checked name, and nobody under a name that he has only typed', async () => {
  const { contracts: { siteManager }, users: { lin } } = backend.demo
  const readParty = async () => (await as.gu(getSubject, { contractId: siteManager.id, moduleType: 'SUBJECT' })).partybTitle
  lin.nickName = '用户0003'
  expect(await readParty()).toBe('林嘉树')
  Object.assign(lin, { authStatus: AuthStatus.UNVERIFIED, realName: '顾明远' })
  expect(await readParty()).toBe('用户0003（未实名）')
})

test('outsiders neither read nor write, and the people of its space only read', async () => {
  const { id } = backend.demo.contracts.testingGroup
  const place = await findModulePlace(as.gu, id, 'CHARTER')
  expect(await as.zhao(getContractBaseInfo, { id })).toEqual({ isUserInContract: 'N', isContractExists: 'Y', allowEnterContract: 'N' })
  expect(await as.zhao(findContracts, {})).toEqual([])
  await expect(as.zhao(getContract, { id })).rejects.toThrow('无权')
  expect(await as.zhou(getContract, { id })).toMatchObject({ id })
  await expect(as.zhou(saveCharter, { ...place, content: '改' })).rejects.toThrow('不在该合约内')
  await expect(as.zhou(sendModuleComment, { ...place, moduleType: 'CHARTER', content: '好' })).rejects.toThrow('不在该合约内')

  const ofAnother = await findModulePlace(as.gu, backend.demo.contracts.branch.id, 'CHARTER')
  await expect(as.gu(saveCharter, { ...ofAnother, contractId: id, content: '改' })).rejects.toThrow('合约组件不存在')
})

test.each([
  ['EXECUTION', 'purchase'],
  ['OVERDUE', 'civilWorks'],
  ['COMPLETE', 'supervision'],
  ['RE_EDIT', 'software'],
  ['EDITING', 'testing'],
] as const)('an enterprise finds its contracts in %s by their stages', async (stageSts, name) => {
  const { contracts, spaces } = backend.demo
  const found = await as.wang(findContracts, { contType: 'CONT_PRO', unionPartyEntIds: [spaces.hengyue.node.id], stageSts })
  expect(found.find(({ id }) => id === contracts[name].id)).toMatchObject({ stageSts })
})
