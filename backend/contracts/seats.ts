import type { Party } from '@/api/contractMember'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { agentsOf, mustBeEditing } from './contracts.ts'
import type { Contract, Member } from './records.ts'
import { pendingInvitationsOf } from './subject.ts'

/** Seats are taken and left only while a contract is first written. Afterwards a representative can only hand his seat over. */
export function mustHaveOpenSeats(contract: Contract): void {
  if (contract.isSigned) throw new Refusal('合约已签署，无法进行该操作')
  mustBeEditing(contract)
}

/** An invitation that waits for its answer holds the seat. */
export function mustHaveFreeSeat(api: Api, { id }: Contract, party: Party): void {
  if (agentsOf(api, id, party).length) throw new Refusal('该签约方已有签约代表')
  if (pendingInvitationsOf(api, id, party).some(({ isAgent }) => isAgent)) throw new Refusal('已向该签约方代表发出邀请，请等待对方答复')
}

/** Whether a member may add and remove the plain members of a party. */
export const leadsParty = ({ initiatorId }: Contract, member: Member, party: Party): boolean =>
  member.party === party && (member.isAgent || member.isAuthorizer || member.userId === initiatorId)

/** A plain member may be asked to represent his own party. */
export const mayTakeSeat = (member: Member, party?: string): boolean => member.party === party && !member.isAgent
