import { parties, PARTY_SIZE } from '@/api/contractMember'
import { queryContractUser, queryUser, type InviteCandidate } from '@/api/invite'
import { findContractMember, mustBeMember } from '../contracts/contracts.ts'
import { pendingInvitationsOf } from '../contracts/subject.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { findUser } from '../users/users.ts'
import { roomInParty } from './inviteCalls.ts'

const search = {
  selectType: read.oneOf(['PHONE', 'DID']),
  phoneNo: read.optional(read.text(30), ''),
  did: read.optional(read.text(100), ''),
  contractId: read.optional(read.id),
  partyType: read.optional(read.text(20)),
}
interface Search { selectType: 'PHONE' | 'DID', phoneNo: string, did: string, contractId?: number, opeId?: number }

/** Finding people to invite by what they have given out: a phone number or a DID. */
export function candidateCalls(api: Api): void {
  const spaces = new Spaces(api)

  /** A person as the inviter sees him: what he belongs to already, and what he is asked to. */
  function toCandidate({ id, nickName, realName, headImageUrl }: User, { contractId = 0, opeId = 0 }: Search): InviteCandidate {
    const membership = spaces.membersOf(opeId).find(({ userId }) => userId === id)
    return {
      userId: id,
      userName: nickName,
      nickName,
      realName,
      headImageUrl,
      inOpe: !!membership,
      isInternal: !!membership?.isInternal,
      isOpeInviting: !!api.world.table('invitations').find(row => row.userId === id && row.nodeId === opeId && !row.answer),
      isExists: !!findContractMember(api, contractId, id),
      isInviteing: pendingInvitationsOf(api, contractId).some(({ userId }) => userId === id),
    }
  }

  function findCandidates(user: User, wanted: Search): InviteCandidate[] {
    if (wanted.opeId) spaces.mustBeIn(user, spaces.getNode(wanted.opeId).spaceId)
    if (wanted.contractId) mustBeMember(api, user.id, wanted.contractId)
    const found = wanted.selectType === 'PHONE' ? findUser(api, 'phoneNo', wanted.phoneNo) : findUser(api, 'did', wanted.did)
    return found ? [toCandidate(found, wanted)] : []
  }

  api.answer(queryContractUser, search, findCandidates)
  api.answer(queryUser, { ...search, opeId: read.optional(read.id) }, (user, wanted) => {
    const queryUserList = findCandidates(user, wanted)
    const party = parties.find(name => name === wanted.partyType)
    return { queryUserList, ableJoinMemberCount: wanted.contractId && party ? roomInParty(api, wanted.contractId, party) : PARTY_SIZE }
  })
}
