import { hasSeats } from '@/api/contract'
import { parties, PARTY_SIZE } from '@/api/contractMember'
import { findProjectUnits, getSimpleSpace, ProType, queryContractUser, queryUser, type InviteCandidate } from '@/api/invite'
import { Capacity, SpaceType } from '@/api/space'
import { agentsOf, findContractMember, getContract, mustBeMember } from '../contracts/contracts.ts'
import { mayTakeSeat } from '../contracts/seats.ts'
import { pendingInvitationsOf } from '../contracts/subject.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Membership } from '../spaces/records.ts'
import { isGovernor, Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { findUser, pictureOf } from '../users/users.ts'
import { roomInParty } from './inviteCalls.ts'

const search = {
  selectType: read.oneOf(['PHONE', 'DID', 'FRIEND', 'SPACE']),
  phoneNo: read.optional(read.text(30), ''),
  did: read.optional(read.text(100), ''),
  contractId: read.optional(read.id),
  partyType: read.optional(read.text(20)),
}
const place = {
  spaceId: read.optional(read.id),
  opeId: read.optional(read.id),
  spaceType: read.optional(read.integer()),
  isInternal: read.optional(read.oneOf(Capacity)),
}

interface Search extends Partial<Record<keyof typeof place | 'contractId', number>> {
  selectType: 'PHONE' | 'DID' | 'FRIEND' | 'SPACE'
  phoneNo: string
  did: string
  partyType?: string
}

/** Finding people to invite: among the user's friends and colleagues, or by a phone number or a DID that they have given out. */
export function candidateCalls(api: Api): void {
  const spaces = new Spaces(api)

  /** For a free seat, and after the signing, only a representative is looked for. A plain member of the party can be that, so he doesn't count as being in. */
  function isInContract(userId: number, { contractId, partyType }: Search): boolean {
    const member = findContractMember(api, contractId, userId)
    if (!member) return false
    const { id, type, isSigned } = getContract(api, member.contractId)
    const isForSeat = hasSeats(type) && (isSigned || !agentsOf(api, id, member.party).length)
    return !isForSeat || !mayTakeSeat(member, partyType)
  }

  /** A person as the inviter sees him: what he belongs to already, and what he is asked to. `listed` is the membership by which he was found. */
  function toCandidate(userId: number, wanted: Search, listed?: Membership): InviteCandidate {
    const { contractId = 0, opeId = 0 } = wanted
    const user = spaces.users.get(userId)!
    const { nickName, realName } = user
    const atNode = spaces.memberAt(userId, opeId)
    const membership = listed ?? atNode
    return {
      userId,
      userName: nickName,
      nickName,
      realName,
      headImageUrl: pictureOf(user, realName || nickName),
      isManager: !!membership && isGovernor(membership),
      isAuthPerson: spaces.spaces.get(membership?.spaceId)?.authPersonId === userId,
      isInternal: membership?.isInternal === Capacity.NATURAL_PERSON,
      inOpe: !!atNode,
      isOpeInviting: !!api.world.table('invitations').find(row => row.userId === userId && row.nodeId === opeId && row.answer === undefined),
      isExists: isInContract(userId, wanted),
      isInviteing: pendingInvitationsOf(api, contractId).some(invitation => invitation.userId === userId),
    }
  }

  /** Temporary members are there for their own contract only, so they are offered to no other. */
  function listMembers(user: User, { spaceType, spaceId, opeId, isInternal }: Search): Membership[] {
    const node = spaceType === SpaceType.ENTERPRISE ? spaces.mainNodeOf(spaces.getSpace(spaceId).id) : spaces.getNode(opeId)
    // A natural person has no enterprise, and the app then names the invitation's own space.
    if (spaces.spaceOf(node.id).kind !== spaceType) return []
    spaces.mustBeIn(user, node.spaceId)
    return spaces.fullMembersOf(node.id).filter(member => isInternal === undefined || member.isInternal === isInternal)
  }

  /** A member of a contract may learn who is in its parties' nodes, even if he is not in their spaces himself. */
  function mustKnowTarget(user: User, { contractId, opeId }: Search) {
    const contract = contractId ? mustBeMember(api, user.id, contractId).contract : undefined
    if (opeId && opeId !== contract?.partyaId && opeId !== contract?.partybId) spaces.mustBeIn(user, spaces.getNode(opeId).spaceId)
  }

  function findCandidates(user: User, wanted: Search): InviteCandidate[] {
    mustKnowTarget(user, wanted)
    if (wanted.selectType === 'SPACE') return listMembers(user, wanted).map(member => toCandidate(member.userId, wanted, member))
    if (wanted.selectType === 'FRIEND') {
      return api.world.table('friendships').filter(({ userId }) => userId === user.id).map(({ friendId }) => toCandidate(friendId, wanted))
    }
    const found = wanted.selectType === 'PHONE' ? findUser(api, 'phoneNo', wanted.phoneNo) : findUser(api, 'did', wanted.did)
    return found ? [toCandidate(found.id, wanted)] : []
  }

  api.answer(queryContractUser, search, findCandidates)
  api.answer(queryUser, { ...search, ...place }, (user, wanted) => {
    const queryUserList = findCandidates(user, wanted)
    const party = parties.find(name => name === wanted.partyType)
    return { queryUserList, ableJoinMemberCount: wanted.contractId && party ? roomInParty(api, wanted.contractId, party) : PARTY_SIZE }
  })

  // A space's card shows all of this to anybody.
  api.answer(getSimpleSpace, { spaceId: read.id }, (_user, { spaceId }) => {
    const { name, picture, did } = spaces.getSpace(spaceId)
    return { spaceId, spaceName: name, spaceImg: picture, did, memberCount: spaces.peopleOf(spaceId).length }
  })

  api.answer(findProjectUnits, { spaceId: read.id }, (user, { spaceId }) => {
    spaces.mustBeIn(user, spaceId)
    const units = spaces.nodes.filter(node => node.spaceId === spaceId && !node.isTaskGroup && (node.isSigned || !node.parentId))
    return units.map(({ id, name, parentId }) => ({ id, proName: name, proType: parentId ? ProType.CONTRACTED : ProType.PARTY_A }))
  })
}
