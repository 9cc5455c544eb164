import type { ContractType } from '@/api/contract'
import { JoinStatus, type ContractMember, type Party } from '@/api/contractMember'
import type { ModuleUser, Subject } from '@/api/contractModule'
import type { Api } from '../core/api.ts'
import { pictureOf, signingName, verifiedName } from '../users/users.ts'
import { enterpriseOf, findContractMember, membersOf, nodeIdOf, tagsOf } from './contracts.ts'
import type { Contract, Member } from './records.ts'

/** A contract's parties and people, as the app is told them. */

export const partyTags: Record<ContractType, Record<Party, string>> = {
  CONT_PRO: { PARTY_A: '甲方', PARTY_B: '乙方' },
  CONT_INDUSTRY: { PARTY_A: '甲方', PARTY_B: '乙方' },
  CONT_ENT_JOB: { PARTY_A: '甲方', PARTY_B: '乙方' },
  CONT_ORG: { PARTY_A: '上级组织', PARTY_B: '下级组织' },
  CONT_ORG_JOB: { PARTY_A: '委任方', PARTY_B: '受任方' },
}

export function toModuleUser({ world }: Api, userId: number): ModuleUser {
  const user = world.table('users').get(userId)!
  const { id, did, vitalityScore } = user
  const name = signingName(user)
  return { id, did, nickName: name, showContractName: name, headImageUrl: pictureOf(user), vitalityScore }
}

export function toMember(api: Api, contract: Contract, member: Omit<Member, 'id' | 'contractId'>, isInvited = false): ContractMember {
  const { id, nickName, showContractName, headImageUrl } = toModuleUser(api, member.userId)
  return {
    userId: id,
    userNickName: nickName,
    showNickName: showContractName,
    headImage: headImageUrl,
    memberTagList: tagsOf(contract, member),
    requestStatus: isInvited ? JoinStatus.INVITED : JoinStatus.JOINED,
  }
}

/** A person who signs for himself stands there by his name, which only a real-name check has proved. */
function personTitle({ world }: Api, userId: number): string {
  const user = world.table('users').get(userId)!
  return verifiedName(user) || `${signingName(user)}（未实名）`
}

/** Between work units it is the enterprises that sign, so a party has no name before it has a representative. */
export function titleOf(api: Api, contract: Contract, party: Party): string {
  const { type, partybId, holderId } = contract
  if (party === 'PARTY_B' && !partybId) return holderId ? personTitle(api, holderId) : ''
  const nodeId = type === 'CONT_PRO' ? enterpriseOf(contract, party) : nodeIdOf(contract, party)
  return api.world.table('nodes').get(nodeId)?.name ?? ''
}

export const pendingInvitationsOf = ({ world }: Api, contractId: number, party?: Party) =>
  world.table('contractInvitations').filter(row => row.contractId === contractId && row.sts === 'PENDING' && (!party || row.party === party))

/**
 * Representatives come first, and among equals those who have joined stand before the invited.
 * A plain member who is asked to succeed his representative stays one until he answers, so he bears both tags.
 */
function listParty(api: Api, contract: Contract, party: Party): ContractMember[] {
  const members = membersOf(api, contract.id, party)
  const invited = pendingInvitationsOf(api, contract.id, party).map(({ userId, isAgent, replacedId }) => {
    const person = toMember(api, contract, { userId, party, isAgent, isAuthorizer: false }, true)
    if (replacedId && members.some(member => member.userId === userId)) person.memberTagList.push('USER')
    return person
  })
  const joined = members
    .filter(({ userId }) => !invited.some(person => person.userId === userId))
    .map(member => toMember(api, contract, member))
  const rank = ({ memberTagList }: ContractMember) => memberTagList.includes('AGENT') ? 0 : 1
  return [...joined, ...invited].sort((a, b) => rank(a) - rank(b))
}

export function toSubject(api: Api, contract: Contract): Subject {
  const { id, type, initiatorId } = contract
  // An initiator who has handed his seat over is no member any more, but he still started the contract.
  const initiator = findContractMember(api, id, initiatorId) ?? { userId: initiatorId, isAgent: false, isAuthorizer: false }
  return {
    partyaTag: partyTags[type].PARTY_A,
    partybTag: partyTags[type].PARTY_B,
    partyaTitle: titleOf(api, contract, 'PARTY_A'),
    partybTitle: titleOf(api, contract, 'PARTY_B'),
    partyaEntId: enterpriseOf(contract, 'PARTY_A'),
    partybEntId: enterpriseOf(contract, 'PARTY_B'),
    initialMember: toMember(api, contract, initiator),
    partyaMemberList: listParty(api, contract, 'PARTY_A'),
    partybMemberList: listParty(api, contract, 'PARTY_B'),
  }
}
