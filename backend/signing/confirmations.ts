import { isSignedAtProvider } from '@/api/contract'
import type { Party } from '@/api/contractMember'
import type { ConfirmAnswer, ConfirmEntry, ConfirmType, ConfirmVote } from '@/api/contractSigning'
import { BusinessStatus } from '@/api/notice'
import { ToolCode } from '@/api/tool'
import { agentsOf, findContractMember, getContract, mustBeEditing, spaceIdOf } from '../contracts/contracts.ts'
import type { Confirmation, Contract, Entry, Member } from '../contracts/records.ts'
import { roomOf, tellChanged } from '../contracts/rooms.ts'
import { toMember, toModuleUser } from '../contracts/subject.ts'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { endMatter, settleMatter } from '../notices/notices.ts'
import { raiseTodo } from '../notices/todos.ts'
import { findIncompleteModules } from './moduleContents.ts'
import { signContract } from './signContract.ts'

/** The two questions that both parties answer: whether to sign the draft, and whether to amend what is signed. */

export const lastConfirmation = ({ world }: Api, contractId: number, type: ConfirmType): Confirmation | undefined =>
  world.table('confirmations').filter(row => row.contractId === contractId && row.type === type).at(-1)

export const entriesOf = ({ world }: Api, { id }: Confirmation, party?: Party): Entry[] =>
  world.table('confirmEntries').filter(entry => entry.confirmationId === id && (!party || entry.party === party))

function sumUp(entries: Entry[]): ConfirmAnswer {
  if (entries.some(({ sts }) => sts === 'FAILED')) return 'FAILED'
  return entries.every(({ sts }) => sts === 'APPROVED') ? 'APPROVED' : 'PROCESSING'
}

/** Puts a question to representatives of both parties. */
export function askAgents(api: Api, fields: Omit<Confirmation, 'id' | 'sts'>, agents: Member[]): Confirmation {
  const confirmation = api.world.table('confirmations').add({ ...fields, sts: 'PROCESSING' })
  for (const { userId, party } of agents) api.world.table('confirmEntries').add({ confirmationId: confirmation.id, userId, party: party!, sts: 'PROCESSING' })
  return confirmation
}

export function startSigningConfirmation(api: Api, contract: Contract): Confirmation {
  const { id: contractId, name, terms } = contract
  mustBeEditing(contract)
  if (roomOf(api, contractId).locks.length) throw new Refusal('当前有组件仍处于编辑状态，无法确认签约')
  const incomplete = findIncompleteModules(api, contract)
  if (incomplete.length) throw new Refusal(`有签约组件内容未填写：${incomplete.join('、')}`)
  if (terms.tools.some(({ toolCode, authKeys }) => toolCode === ToolCode.ENTERPRISE_FINANCE_MGMT && !authKeys.length)) {
    throw new Refusal('请您勾选财务管理工具功能权限')
  }

  contract.sts = 'CONFIRMING'
  const confirmation = askAgents(api, { contractId, type: 'SIGN_CONFIRM' }, agentsOf(api, contractId))
  const matter = { businessGroup: confirmation.id, title: '合约待确认', content: `「${name}」的内容已拟定，请确认`, contentData: { contractId } }
  for (const { userId, party } of entriesOf(api, confirmation)) {
    raiseTodo(api, { ...matter, code: 'HYDQR', userIds: [userId], spaceId: spaceIdOf(api, contract, party) })
  }
  return confirmation
}

/** Party A's representative must now hand the confirmed contract to the provider. `news` tells him why. */
export function awaitSubmission(api: Api, contract: Contract, news = '各方已确认'): void {
  contract.sts = 'PRE_SIGN'
  raiseTodo(api, {
    code: 'HYDSC',
    userIds: agentsOf(api, contract.id, 'PARTY_A').map(({ userId }) => userId),
    spaceId: spaceIdOf(api, contract, 'PARTY_A'),
    businessGroup: lastConfirmation(api, contract.id, 'SIGN_CONFIRM')!.id,
    title: '合约待提签',
    content: `「${contract.name}」${news}，请发起提签`,
    contentData: { contractId: contract.id },
  })
}

/** Drops every approval: what is edited afterwards must be confirmed anew. */
export function backToEditing(api: Api, contract: Contract): void {
  const confirmation = lastConfirmation(api, contract.id, 'SIGN_CONFIRM')!
  for (const { id } of entriesOf(api, confirmation)) api.world.table('confirmEntries').remove(id)
  api.world.table('confirmations').remove(confirmation.id)
  endMatter(api, confirmation.id)
  contract.sts = 'EDITING'
}

/** Takes one representative's answer. With the last one, or with a refusal, the contract moves on. */
export function answerEntry(api: Api, entry: Entry, sts: 'APPROVED' | 'FAILED', legalName?: string): void {
  const confirmation = api.world.table('confirmations').get(entry.confirmationId)!
  const contract = getContract(api, confirmation.contractId)
  Object.assign(entry, { sts, legalName })
  settleMatter(api, confirmation.id, { userId: entry.userId, answer: sts === 'APPROVED' ? BusinessStatus.AGREED : BusinessStatus.REFUSED })
  confirmation.sts = sumUp(entriesOf(api, confirmation))
  // A phone announces only the last signature, but party B's two signers also wait for each other.
  if (confirmation.sts === 'PROCESSING') return tellChanged(api, contract.id)

  if (confirmation.type === 'REDIT_CONFIRM') {
    api.deadlines.clear('amendment', confirmation.id)
    contract.sts = confirmation.sts === 'APPROVED' ? 'EDITING' : 'SIGNED_SUCCESS'
  }
  else if (confirmation.sts === 'FAILED') backToEditing(api, contract)
  else if (isSignedAtProvider(contract.type)) awaitSubmission(api, contract)
  else signContract(api, contract)
}

/** `viewerId` is the person whose own entry is named. */
export function toVote(api: Api, confirmation: Confirmation, viewerId?: number): ConfirmVote {
  const contract = getContract(api, confirmation.contractId)
  function toEntry({ id, sts, userId }: Entry): ConfirmEntry {
    const member = findContractMember(api, contract.id, userId)
    return { id, sts, moduleUserInfoResp: toModuleUser(api, userId), moduleMemberInfoResp: member && toMember(api, contract, member) }
  }
  const [partyA, partyB] = [entriesOf(api, confirmation, 'PARTY_A'), entriesOf(api, confirmation, 'PARTY_B')]
  const own = [...partyA, ...partyB].find(({ userId }) => userId === viewerId)
  return {
    sts: confirmation.sts,
    partyaSts: sumUp(partyA),
    partybSts: sumUp(partyB),
    expireTime: confirmation.expires ? formatTime(confirmation.expires) : '',
    confirmPartyaList: partyA.map(toEntry),
    confirmPartybList: partyB.map(toEntry),
    confirmMeInfo: own && toEntry(own),
  }
}
