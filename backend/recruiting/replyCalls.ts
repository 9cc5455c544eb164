/*
 * Registers the calls with which a signed-in user answers an invitation, and the one that lists
 * the contracts that came of it. Checking and replying share two steps in the same order: the
 * contract of an earlier reply is looked up first, and only without one must the invitation be
 * open to this user. A first reply goes on through the choice of an identity to `addReply`, which
 * stores the row that both calls find the next time.
 */
import { checkReply, CommunicationStatus, findCommunicationRecords, InviteStatus, RecruitType, replyToInvitation } from '@/api/recruitInvitation'
import type { CommunicationRecord } from '@/api/recruitInvitation'
import { employerOf } from '../contracts/members.ts'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { chooseIdentity, identityReaders } from '../spaces/identities.ts'
import type { User } from '../users/records.ts'
import type { Recruitment, Reply } from './records.ts'
import { getManaged, getRecruitment, repliesTo } from './recruitments.ts'
import { addReply } from './replies.ts'

/** The one who replies is always the signed-in user, whatever `replyUserId` says. */
export function replyCalls(api: Api): void {
  const { world } = api
  const findEarlierContractId = (user: User, inviteId: number) => repliesTo(api, inviteId).find(({ userId }) => userId === user.id)?.contractId

  // The representative starts the contract for the inviting side, so he can't be the one who
  // replies as well.
  function getOpen(user: User, inviteId: number): Recruitment {
    const recruitment = getRecruitment(api, inviteId)
    if (recruitment.status !== InviteStatus.LISTED) throw new Refusal('该邀请已下架')
    if (recruitment.representativeId === user.id) throw new Refusal('不能响应自己发布的邀请')
    return recruitment
  }

  api.answer(checkReply, { inviteId: read.id }, (user, { inviteId }) => {
    const contractId = findEarlierContractId(user, inviteId)
    // Whoever can't reply hears it now, before he is asked for an identity.
    if (!contractId) getOpen(user, inviteId)
    return contractId ?? null
  })

  api.answer(replyToInvitation, { inviteId: read.id, ...identityReaders }, (user, { inviteId, ...wish }) => {
    // This comes before the check of the status: whoever has replied gets back to his contract
    // even after the invitation was delisted, and replying twice opens no second contract.
    const contractId = findEarlierContractId(user, inviteId)
    if (contractId) return contractId
    const recruitment = getOpen(user, inviteId)
    const entId = employerOf(chooseIdentity(api, user.id, recruitment.nodeId, wish))
    // Refused before `addReply` adds a unit or a contract, so nothing is left behind. The other
    // type goes on with `entId` undefined.
    if (recruitment.type === RecruitType.PARTNER && !entId) throw new Refusal('自然人身份无法担任签约代表')
    return addReply(api, recruitment, user, entId).id
  })

  function toRecord({ contractId: conId }: Reply): CommunicationRecord {
    const contract = world.table('contracts').get(conId)
    // A reply outlives its contract. Once the contract is gone, its name must be among the
    // dissolved ones, or this throws.
    if (!contract) return { conId, channelName: world.table('dissolvedContracts').get(conId)!.name, status: CommunicationStatus.CANCELLED }
    return { conId, channelName: contract.name, status: contract.isSigned ? CommunicationStatus.SIGNED : CommunicationStatus.DRAFTING }
  }

  api.answer(findCommunicationRecords, { inviteId: read.id, ...read.paging }, (user, { inviteId, ...paging }) => {
    // A trading opportunity leads to talks, and never to contract channels.
    const replies = world.table('opportunities').get(inviteId) ? [] : repliesTo(api, getManaged(api, user, inviteId).id)
    // Reversed before the page is cut, so that the first page holds the newest replies.
    return pageOf(replies.reverse().map(toRecord), paging)
  })
}
