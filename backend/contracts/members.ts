import { hasSeats, isPosition } from '@/api/contract'
import type { Party } from '@/api/contractMember'
import { Capacity } from '@/api/space'
import { dissolveGroup, enterGroup, leaveGroup } from '../chats/groups.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { chooseIdentity } from '../spaces/identities.ts'
import type { Identity } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { signingName } from '../users/users.ts'
import { enterpriseOf, findContractMember, membersOf } from './contracts.ts'
import { admitGuest, makeGuestFull, sendGuestAway } from './guests.ts'
import type { Contract, Member } from './records.ts'

/** The only writers of a contract's members. The chat group, the party's enterprise and the temporary memberships follow. */

export interface Place { userId: number, party?: Party, isAgent?: boolean, entId?: number }

/** A natural person is paid through the service enterprise, but acts for none. */
export const employerOf = ({ isInternal, entId }: Identity): number | undefined => isInternal === Capacity.EMPLOYEE ? entId : undefined

/** The enterprise in whose name someone works in a node's space. */
export const findOwnEnterprise = (api: Api, userId: number, nodeId: number): number | undefined => employerOf(chooseIdentity(api, userId, nodeId))

const authorisedPersonOf = (api: Api, entId?: number) => entId ? new Spaces(api).spaceOf(entId).authPersonId : undefined

function setEnterprise(contract: Contract, party: Party, entId: number | undefined) {
  contract[party === 'PARTY_A' ? 'partyaEntId' : 'partybEntId'] = entId
}

/** In the other types the enterprises are settled when the contract starts. */
const takesEnterpriseFromAgent = ({ type }: Contract) => hasSeats(type)

/** Refuses someone who can't represent a party of this contract. */
export function mustFitSeat({ type }: Contract, entId: number | undefined): void {
  if (type === 'CONT_PRO' && !entId) throw new Refusal('自然人身份无法担任签约代表')
}

/** Brings someone into a contract, or gives a member another place in it. */
export function placeMember(api: Api, contract: Contract, { userId, party, isAgent = false, entId }: Place): Member {
  const isHolder = isPosition(contract.type) && party === 'PARTY_B' && isAgent && !contract.holderId
  if (isHolder) contract.holderId = userId
  if (party && isAgent && takesEnterpriseFromAgent(contract)) setEnterprise(contract, party, entId)
  if (isHolder && contract.type === 'CONT_ORG_JOB') setEnterprise(contract, 'PARTY_B', entId)

  const isAuthorizer = !!party && !takesEnterpriseFromAgent(contract) && authorisedPersonOf(api, enterpriseOf(contract, party)) === userId
  const fields = { contractId: contract.id, userId, party, isAgent, isAuthorizer, entId }
  const present = findContractMember(api, contract.id, userId)
  const member = present ? Object.assign(present, fields) : api.world.table('contractMembers').add(fields)
  contract.formerUserIds = contract.formerUserIds.filter(id => id !== userId)
  enterGroup(api, userId, contract.groupId, userId === contract.initiatorId)
  admitGuest(api, contract, member)
  // No signature is coming that would end the temporary membership of a new representative.
  if (contract.isSigned && isAgent) makeGuestFull(api, contract, member)
  if (isHolder) callAuthorisedPerson(api, contract)
  return member
}

/** An employee takes a position in an organisation only with the signature of his enterprise's authorised person. */
function callAuthorisedPerson(api: Api, contract: Contract) {
  const entId = enterpriseOf(contract, 'PARTY_B')
  const userId = authorisedPersonOf(api, entId)
  if (!userId || findContractMember(api, contract.id, userId)) return
  placeMember(api, contract, { userId, party: 'PARTY_B', isAgent: true, entId })
  sendNotice(api, {
    userId,
    templateType: 'HYQYGS',
    title: '企业成员签约',
    content: `${signingName(api.world.table('users').get(contract.holderId)!)}以企业成员身份参与「${contract.name}」，需要您作为授权人共同签署`,
    contentData: { contractId: contract.id },
  })
}

/** The representative stays in his party as a plain member. */
export function freeSeat(contract: Contract, member: Member): void {
  if (member.isAgent && takesEnterpriseFromAgent(contract)) setEnterprise(contract, member.party!, undefined)
  member.isAgent = false
}

/** The initiator stays in the contract when he leaves a party. Everyone else is out of it then. */
export function leaveParty(api: Api, contract: Contract, member: Member): void {
  if (member.userId !== contract.initiatorId) return removeMember(api, contract, member)
  const former = { ...member }
  freeSeat(contract, member)
  member.party = undefined
  sendGuestAway(api, contract, former)
  if (former.party) api.events.emit('contractPartyLeft', { contract, userId: former.userId })
}

export function removeMember(api: Api, contract: Contract, member: Member): void {
  const { id, userId } = member
  freeSeat(contract, member)
  api.world.table('contractMembers').remove(id)
  contract.formerUserIds.push(userId)
  leaveGroup(api, userId, contract.groupId)
  sendGuestAway(api, contract, member)
  api.events.emit('contractMemberLeft', { contract, userId })
}

/** Ends a contract that was never signed, with its channel. */
export function dissolveContract(api: Api, contract: Contract): void {
  const { world } = api
  const members = membersOf(api, contract.id)
  dissolveGroup(api, contract.groupId)
  world.table('contracts').remove(contract.id)
  world.table('dissolvedContracts').add({ ...contract, formerUserIds: [...contract.formerUserIds, ...members.map(({ userId }) => userId)] })
  for (const member of members) {
    world.table('contractMembers').remove(member.id)
    sendGuestAway(api, contract, member)
  }
  api.events.emit('contractDissolved', { contract })
}
