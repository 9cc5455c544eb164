import { afterEach, beforeEach, expect, test } from 'vitest'
import { getContract, getContractVersion, getContractVersions } from '@/api/contract'
import { findModule, saveCharter, saveContent, saveOrgTargets, saveTools } from '@/api/contractModule'
import {
  answerConfirmation,
  getAmendmentVote,
  getSignInfo,
  getSigningVote,
  getSignUrl,
  returnToEditing,
  startConfirmation,
  submitToProvider,
} from '@/api/contractSigning'
import { CredentialType } from '@/api/credential'
import { Role, SpaceState } from '@/api/space'
import { EditStatus } from '@/api/stage'
import { ToolCode } from '@/api/tool'
import { toolsGrantedToPerson } from '../contracts/signedTerms.ts'
import { validCredentialsOf } from '../credentials/credentials.ts'
import { findTodos } from '../notices/todos.ts'
import { startServer, type Backend } from '../server.ts'
import { Spaces } from '../spaces/spaces.ts'
import { addStage, stagesOf } from '../tasks/stages.ts'
import { callAs, playStandIn, type Caller } from '../testing.ts'
import { approve, findModulePlace } from './testing.ts'

let backend: Backend
let gu: Caller, zhou: Caller, lin: Caller, wang: Caller
beforeEach(async () => {
  backend = await startServer({ port: 0 });
  [gu, zhou, lin, wang] = await Promise.all([callAs(backend, '顾明远'), callAs(backend, '周雅宁'), callAs(backend, '林嘉树'), callAs(backend, '王启明')])
})
afterEach(() => backend.close())

const openTodosOf = (userId: number, contractId: number) => findTodos(backend.api, { userId, isOpen: true })
  .filter(({ contentData }) => Object.values(contentData ?? {}).includes(contractId)).map(({ code }) => code)

test('an organisation\'s contract is signed with both security passwords, and the organisation is then created', async () => {
  const { testingGroup: contract } = backend.demo.contracts
  const contractId = contract.id
  await expect(gu(startConfirmation, { contractId })).rejects.toThrow('运行章程')
  const charter = await findModulePlace(wang, contractId, 'CHARTER')
  await wang(saveCharter, { ...charter, content: '第一条' })
  await gu(startConfirmation, { contractId })
  await expect(wang(saveCharter, { ...charter, content: '改' })).rejects.toThrow('合约拟定状态')

  const { confirmMeInfo } = (await gu(getSigningVote, { id: contractId }))!
  const approval = { confirmPartyId: confirmMeInfo!.id, sts: 'APPROVED' } as const
  await expect(gu(answerConfirmation, approval)).rejects.toThrow('安全密码')
  await expect(wang(answerConfirmation, approval)).rejects.toThrow('无权')
  await approve(gu, contractId)
  expect([contract.sts, openTodosOf(1, contractId), openTodosOf(4, contractId)]).toEqual(['CONFIRMING', [], ['HYDQR']])
  await approve(wang, contractId)

  const { space, node } = backend.demo.spaces.testing
  expect([contract.sts, node.isSigned, space.state]).toEqual(['SIGNED_SUCCESS', true, SpaceState.NORMAL])
})

test('a return to editing drops the approvals that were given', async () => {
  const { id: contractId } = backend.demo.contracts.siteManager
  await gu(startConfirmation, { contractId })
  await approve(gu, contractId)
  await expect(gu(returnToEditing, { contractId })).rejects.toThrow('无权')
  await lin(returnToEditing, { contractId })
  expect(openTodosOf(3, contractId)).toEqual([])
  await lin(startConfirmation, { contractId })
  expect(await lin(getSigningVote, { id: contractId })).toMatchObject({ partyaSts: 'PROCESSING' })
})

test('an employee\'s position needs his authorised person too, and then gives him membership, credential and tools', async () => {
  const { api, demo } = backend
  const { trainer } = demo.contracts
  const { space, node } = demo.spaces.shanghai
  await expect(lin(returnToEditing, { contractId: trainer.id })).rejects.toThrow('无权')
  await approve(gu, trainer.id)
  await approve(lin, trainer.id)
  expect([trainer.sts, toolsGrantedToPerson(api, 3, node.id)]).toEqual(['CONFIRMING', []])
  await approve(wang, trainer.id)

  expect([3, 4].map(userId => new Spaces(api).roleAt(userId, node.id) || undefined)).toEqual([Role.USER, undefined])
  expect(validCredentialsOf(api, 3, space.id).map(({ type }) => type)).toEqual([CredentialType.ADMISSION, CredentialType.OPERATION])
  expect(toolsGrantedToPerson(api, 3, node.id)).toMatchObject([{ toolCode: ToolCode.ORG_DELIBERATION }])
})

test('a project contract goes through the provider, where each signatory has a page of his own', async () => {
  const { api, demo, server } = backend
  const { testing: contract } = demo.contracts
  const contractId = contract.id
  await gu(startConfirmation, { contractId })
  await expect(approve(gu, contractId)).rejects.toThrow('请填写真实姓名')
  await approve(gu, contractId, '顾明远')
  await approve(wang, contractId, '<b>王启明</b>')
  await expect(wang(submitToProvider, { contractId })).rejects.toThrow('甲方')
  await gu(submitToProvider, { contractId })
  playStandIn(backend, '电子签章服务商', contract.name, '受理')

  const { partyASignatory, partyBSignatory } = (await gu(getSignInfo, { id: contractId }))!
  await expect(gu(getSignUrl, { signatoryItemId: partyBSignatory!.id })).rejects.toThrow('无权')
  const sign = async (caller: Caller, signatoryItemId: number) =>
    (await server.inject({ method: 'POST', url: new URL((await caller(getSignUrl, { signatoryItemId }))!.shortUrl!).pathname })).body
  expect(await sign(wang, partyBSignatory!.id)).toContain('&lt;b&gt;王启明')
  expect(await wang(getSignUrl, { signatoryItemId: partyBSignatory!.id })).toBeNull()
  expect(contract.sts).toBe('SIGNING')
  await sign(gu, partyASignatory!.id)

  expect(contract.sts).toBe('SIGNED_SUCCESS')
  expect([contract.partyaId, contract.partybId!].map(nodeId => new Spaces(api).roleAt(4, nodeId))).toEqual([Role.USER, Role.MANAGER])
  expect([...openTodosOf(1, contractId), ...openTodosOf(4, contractId)]).toEqual([])
})

test('links that run out give the contract back to party A', async () => {
  const { fireSafety: contract } = backend.demo.contracts
  await zhou(submitToProvider, { contractId: contract.id })
  playStandIn(backend, '电子签章服务商', contract.name, '受理')
  const { partyBSignatory } = (await lin(getSignInfo, { id: contract.id }))!
  const { pathname: url } = new URL((await lin(getSignUrl, { signatoryItemId: partyBSignatory!.id }))!.shortUrl!)
  playStandIn(backend, '到期事项', contract.name, '立即到期')
  expect([contract.sts, openTodosOf(2, contract.id), openTodosOf(3, contract.id)]).toEqual(['PRE_SIGN', ['HYDSC'], []])
  for (const userId of [2, 3]) expect(backend.api.world.table('notices').filter(notice => notice.userId === userId).at(-1)!.content).toContain('已签的章作废')
  expect((await backend.server.inject({ method: 'POST', url })).statusCode).toBe(404)
})

test.each([
  ['APPROVED', 'EDITING'],
  ['FAILED', 'SIGNED_SUCCESS'],
  ['TIMEOUT', 'SIGNED_SUCCESS'],
] as const)('a request to amend that ends %s leaves the contract in %s', async (end, sts) => {
  const { civilWorks: contract } = backend.demo.contracts
  await expect(gu(startConfirmation, { contractId: contract.id, confirmType: 'REDIT_CONFIRM' })).rejects.toThrow('已有进行中')
  const confirmPartyId = (await gu(getAmendmentVote, { id: contract.id })).confirmMeInfo!.id
  if (end === 'TIMEOUT') playStandIn(backend, '到期事项', contract.name, '立即到期')
  else await gu(answerConfirmation, { confirmPartyId, sts: end })

  expect([contract.sts, (await gu(getAmendmentVote, { id: contract.id })).sts, openTodosOf(1, contract.id)]).toEqual([sts, end, []])
  await expect(gu(answerConfirmation, { confirmPartyId, sts: 'APPROVED' })).rejects.toThrow('该申请已结束')
})

async function amend(contractId: number) {
  await gu(startConfirmation, { contractId, confirmType: 'REDIT_CONFIRM' })
  await zhou(answerConfirmation, { confirmPartyId: (await zhou(getAmendmentVote, { id: contractId })).confirmMeInfo!.id, sts: 'APPROVED' })
}

async function signAgain(contractId: number) {
  await gu(startConfirmation, { contractId })
  for (const caller of [gu, zhou]) await approve(caller, contractId)
}

test('an amendment makes a second version and settles the marks on its stages', async () => {
  const { api, demo } = backend
  const { branch: contract } = demo.contracts
  await amend(contract.id)
  await zhou(saveContent, { ...await findModulePlace(zhou, contract.id, 'CONTENT'), content: '新版' })
  stagesOf(api, contract.id)[1]!.editStatus = EditStatus.DELETED
  addStage(api, contract, { stageName: '巩固' })
  await signAgain(contract.id)

  const { content: versions } = await gu(getContractVersions, { id: contract.id })
  const [second, first] = await Promise.all(versions.map(({ id, docId }) => gu(getContractVersion, { id, docId })))
  expect(findModule(first, 'CONTENT')!.moduleCommonResp!.content).toContain('第一条')
  expect(findModule(second, 'CONTENT')!.moduleCommonResp!.content).toBe('新版')
  expect(findModule(second, 'STAGES_TASKS')!.moduleCommonResp!.stageRespModule)
    .toMatchObject([{ stageName: '筹建' }, { stageName: '巩固', editStatus: EditStatus.SIGNED }])
})

test('tools change only with the second signature', async () => {
  const { api, demo } = backend
  const { id: contractId, partyaId } = demo.contracts.secretary
  const held = () => toolsGrantedToPerson(api, 2, partyaId).map(({ toolCode }) => toolCode)
  const before = held()
  await amend(contractId)
  const toolRespListModule = [ToolCode.ORG_CONTRACT, ToolCode.ENTERPRISE_FINANCE_MGMT].map(toolCode => ({ toolCode, selectedFlag: 'Y' as const }))
  await zhou(saveTools, { ...await findModulePlace(zhou, contractId, 'TOOL'), moduleType: 'TOOL', toolRespListModule })
  expect(held()).toEqual(before)
  await signAgain(contractId)
  expect(held()).toEqual([ToolCode.ORG_CONTRACT])
})

test('of a contract in force only the targets\' progress changes, and only by the lower organisation\'s governors', async () => {
  const { id } = backend.demo.contracts.branch
  const readTargets = async () => findModule(await gu(getContract, { id }), 'ORG_TARGET')!.moduleCommonResp!.orgTargetRespList
  const orgTargetRespList = (await readTargets()).map(target => ({ ...target, progress: 90, timeLimitType: 'UNLIMITED' as const }))
  const report = { ...await findModulePlace(gu, id, 'ORG_TARGET'), orgTargetRespList }
  await expect(zhou(saveOrgTargets, report)).rejects.toThrow('治理人')
  await gu(saveOrgTargets, report)
  expect((await readTargets())[0]).toMatchObject({ progress: 90, timeLimitType: 'LIMITED' })
})
