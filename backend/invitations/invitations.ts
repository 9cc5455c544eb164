import { hasSeats, isPosition } from '@/api/contract'
import type { InvitationStatus } from '@/api/invite'
import type { ContractInvitationData, NoticeCodeOf } from '@/api/noticeData'
import { isTemporary } from '@/api/space'
import { WS_CMD } from '@/common/commands'
import { enterpriseOf, findContractMember, getContract, nodeIdOf, spaceIdOf } from '../contracts/contracts.ts'
import { dissolveContract, placeMember, removeMember } from '../contracts/members.ts'
import type { Contract, ContractInvitation } from '../contracts/records.ts'
import { tellPartiesChanged } from '../contracts/rooms.ts'
import { pendingInvitationsOf } from '../contracts/subject.ts'
import type { Api } from '../core/api.ts'
import { sendNotice, updateMatter } from '../notices/notices.ts'
import { Spaces } from '../spaces/spaces.ts'
import { signingName } from '../users/users.ts'

type Draft = Omit<ContractInvitation, 'id' | 'contractId' | 'sts'>

function headingOf({ type }: Contract, { isAgent, replacedId }: Draft): { templateType: NoticeCodeOf<ContractInvitationData>, title: string } {
  if (replacedId) return { templateType: 'QYTHYQ', title: '更换签约代表邀请' }
  if (!isAgent) return { templateType: 'HZQDYQ', title: '加入签约邀请' }
  return isPosition(type) ? { templateType: 'YQGWQY', title: '岗位签约邀请' } : { templateType: 'HYQDYQ', title: '签约代表邀请' }
}

/** Asks someone into a contract; the caller has checked the inviter's right. Until he answers he is listed in his party as waiting. */
export function inviteToContract(api: Api, contract: Contract, draft: Draft): ContractInvitation {
  const spaces = new Spaces(api)
  const { userId, byId, party, isAgent } = draft
  const invitation = api.world.table('contractInvitations').add({ ...draft, contractId: contract.id, sts: 'PENDING' })
  const partyId = nodeIdOf(contract, party)
  const space = spaces.spaceOf(partyId)
  sendNotice(api, {
    userId,
    ...headingOf(contract, draft),
    content: `${signingName(spaces.users.get(byId)!)}邀请您加入「${contract.name}」`,
    businessGroup: invitation.id,
    contentData: {
      id: invitation.id,
      sts: invitation.sts,
      contType: contract.type,
      contractId: contract.id,
      partyType: party,
      userTag: isAgent ? 'AGENT' : 'USER',
      partyId,
      entId: enterpriseOf(contract, party),
      spaceId: space.id,
      spaceType: space.kind,
      industryId: space.industryId,
    },
  })
  tellPartiesChanged(api, contract)
  return invitation
}

function close(api: Api, invitation: ContractInvitation, sts: InvitationStatus) {
  invitation.sts = sts
  updateMatter(api, invitation.id, { contentData: { sts } })
}

export const cancelInvitation = (api: Api, invitation: ContractInvitation): void => close(api, invitation, 'CANCELED')

/** `entId` is the enterprise for which he takes part. */
export function acceptInvitation(api: Api, contract: Contract, invitation: ContractInvitation, entId?: number): void {
  const { userId, party, isAgent, replacedId } = invitation
  close(api, invitation, 'APPROVED')
  if (replacedId) {
    removeMember(api, contract, findContractMember(api, contract.id, replacedId)!)
    api.hub.send(replacedId, WS_CMD.EXIT_CONTRACT, { docId: contract.id })
  }
  placeMember(api, contract, { userId, party, isAgent, entId })
}

/** A position whose holder says no has nothing left to be written. */
export function refuseInvitation(api: Api, contract: Contract, invitation: ContractInvitation): void {
  close(api, invitation, 'REJECTED')
  if (!findContractMember(api, contract.id, invitation.userId)) contract.formerUserIds.push(invitation.userId)
  if (isPosition(contract.type) && invitation.isAgent) dissolveContract(api, contract)
}

export function cancelOutdatedInvitations(api: Api): void {
  // Signing closes the parties. Whoever came in afterwards would stay a temporary member for good, and nobody could remove him.
  api.events.on('contractSigning', ({ contract }) => {
    if (!hasSeats(contract.type)) return
    for (const invitation of pendingInvitationsOf(api, contract.id).filter(({ replacedId }) => !replacedId)) cancelInvitation(api, invitation)
  })

  // Accepting would bring someone who was removed from a space back into it.
  api.events.on('memberLeft', ({ membership: { userId, spaceId, role } }) => {
    if (isTemporary(role) || new Spaces(api).homeOf(userId, spaceId)) return
    for (const invitation of api.world.table('contractInvitations').filter(row => row.userId === userId && row.sts === 'PENDING')) {
      const contract = getContract(api, invitation.contractId)
      if (spaceIdOf(api, contract, invitation.party) !== spaceId) continue
      cancelInvitation(api, invitation)
      tellPartiesChanged(api, contract)
    }
  })

  // An invitation that nobody can answer would hold the seat for ever.
  api.events.on('accountCancelled', ({ userId }) => {
    for (const invitation of api.world.table('contractInvitations').filter(row => row.userId === userId && row.sts === 'PENDING')) {
      cancelInvitation(api, invitation)
      tellPartiesChanged(api, getContract(api, invitation.contractId))
    }
  })

  api.events.on('contractPartyDisbanding', ({ contract, party }) => {
    for (const invitation of pendingInvitationsOf(api, contract.id, party)) cancelInvitation(api, invitation)
  })

  api.events.on('contractInvitationWithdrawn', ({ contract, userId }) => {
    for (const invitation of pendingInvitationsOf(api, contract.id)) if (invitation.userId === userId) cancelInvitation(api, invitation)
  })

  api.events.on('contractDissolved', ({ contract }) => {
    for (const invitation of pendingInvitationsOf(api, contract.id)) cancelInvitation(api, invitation)
  })
}
