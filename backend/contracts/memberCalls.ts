import { hasSeats, isPosition } from '@/api/contract'
import {
  changeContractRole,
  disbandContract,
  disbandParty,
  getButtonPermissions,
  memberTags,
  parties,
  quitContract,
  removeContractMember,
  roleChanges,
  type ButtonCode,
  type MemberTag,
  type Party,
} from '@/api/contractMember'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { findContractMember, membersOf, mustBeMember } from './contracts.ts'
import { dissolveContract, findOwnEnterprise, freeSeat, leaveParty, mustFitSeat, placeMember, removeMember } from './members.ts'
import type { Contract, Member } from './records.ts'
import { leadsParty, mustHaveFreeSeat, mustHaveOpenSeats } from './seats.ts'
import { pendingInvitationsOf } from './subject.ts'

const partyType = read.oneOf(parties)
const notAllowed = () => new Refusal('抱歉，您无权进行该操作')

/** The initiator of a project's or an organisation's contract arranges both parties. */
const arranges = ({ type, initiatorId }: Contract, { userId }: Member) => userId === initiatorId && hasSeats(type)

/** A control is shown to whoever has all the tags of one of its rows. The calls behind the controls check the caller's own records. */
const buttons: [ButtonCode, MemberTag[][]][] = [
  ['break_channel', [['INITIATOR'], ['PARTY_B', 'AGENT']]],
  ['quit_channel', [['USER']]],
  ['remove_a', [['INITIATOR'], ['PARTY_A', 'AUTHORIZER']]],
]

/** Seats, and the ways out of a contract. */
export function memberCalls(api: Api): void {
  api.answer(getButtonPermissions, { identityTypes: read.list(read.oneOf(memberTags)) }, (_user, { identityTypes }) => {
    const shown = buttons.filter(([, rows]) => rows.some(tags => tags.every(tag => identityTypes.includes(tag))))
    return { buttons: shown.map(([buttonCode]) => ({ buttonCode })) }
  })

  function getMember({ id }: Contract, userId: number, party?: Party): Member {
    const member = findContractMember(api, id, userId)
    if (!member || (party && member.party !== party)) throw new Refusal('该成员不在此签约方中')
    return member
  }

  function takeSeat(contract: Contract, initiator: Member, party: Party) {
    if (initiator.isAgent) throw new Refusal('您只能作为一方代表参与签约')
    mustHaveFreeSeat(api, contract, party)
    const { userId } = initiator
    const entId = findOwnEnterprise(api, userId, contract.partyaId)
    mustFitSeat(contract, entId)
    leaveParty(api, contract, initiator)
    placeMember(api, contract, { userId, party, isAgent: true, entId })
  }

  api.answer(changeContractRole, { contractId: read.id, sourceUserId: read.id, changeType: read.oneOf(roleChanges) }, (user, input) => {
    const { contract, member } = mustBeMember(api, user.id, input.contractId)
    mustHaveOpenSeats(contract)
    const changed = getMember(contract, input.sourceUserId)
    if (input.changeType === 'AGENT_2_MEMBER') {
      const isOwnSeat = changed === member && hasSeats(contract.type)
      if (!changed.isAgent || !(isOwnSeat || arranges(contract, member))) throw notAllowed()
      return freeSeat(contract, changed)
    }
    if (changed !== member || !arranges(contract, member)) throw new Refusal('仅有签约发起人具有此操作权限')
    if (input.changeType === 'INITIATOR_LEAVE_PARTY') leaveParty(api, contract, member)
    else takeSeat(contract, member, input.changeType === 'INITIATOR_2_PARTYA_AGENT' ? 'PARTY_A' : 'PARTY_B')
  })

  /** A position can't be without those who sign for its holder, so it ends when one of them goes. */
  function takeOut(contract: Contract, member: Member) {
    if (!member.isAgent) return leaveParty(api, contract, member)
    mustHaveOpenSeats(contract)
    if (contract.type === 'CONT_INDUSTRY') throw notAllowed()
    if (isPosition(contract.type)) dissolveContract(api, contract)
    else leaveParty(api, contract, member)
  }

  api.answer(removeContractMember, { contractId: read.id, userId: read.id, partyType }, (user, input) => {
    const { contract, member } = mustBeMember(api, user.id, input.contractId)
    const isInvited = pendingInvitationsOf(api, contract.id, input.partyType).some(({ userId }) => userId === input.userId)
    if (isInvited && arranges(contract, member)) return api.events.emit('contractInvitationWithdrawn', { contract, userId: input.userId })
    const removed = getMember(contract, input.userId, input.partyType)
    const isPlainOwn = leadsParty(contract, member, input.partyType) && !removed.isAgent
    if (removed !== member && !isPlainOwn && !arranges(contract, member)) throw notAllowed()
    takeOut(contract, removed)
  })

  api.answer(quitContract, { contractId: read.id }, (user, { contractId }) => {
    const { contract, member } = mustBeMember(api, user.id, contractId)
    if (user.id !== contract.initiatorId) return takeOut(contract, member)
    if (!contract.isSigned || member.isAgent) throw new Refusal('签约发起人不能退出签约')
    removeMember(api, contract, member)
  })

  api.answer(disbandParty, { contractId: read.id, partyType }, (user, { contractId, partyType: party }) => {
    const { contract, member } = mustBeMember(api, user.id, contractId)
    const isOwnParty = member.isAgent && member.party === party && hasSeats(contract.type)
    if (!isOwnParty && !arranges(contract, member)) throw notAllowed()
    mustHaveOpenSeats(contract)
    api.events.emit('contractPartyDisbanding', { contract, party })
    for (const leaving of membersOf(api, contractId, party)) leaveParty(api, contract, leaving)
  })

  api.answer(disbandContract, { contractId: read.id }, (user, { contractId }) => {
    const { contract } = mustBeMember(api, user.id, contractId)
    if (user.id !== contract.initiatorId || contract.type === 'CONT_INDUSTRY') throw new Refusal('仅有签约发起人具有此操作权限')
    mustHaveOpenSeats(contract)
    dissolveContract(api, contract)
  })
}
