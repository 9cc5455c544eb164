/*
 * Answers invitations to spaces and to contracts. Both need to know in which capacity the user
 * joins: where that isn't settled, the host asks and calls back with the choice, and only then is
 * the answer sent. Afterwards the host reloads its notices, and for contracts the other members
 * are told through `contractStore`.
 */
import { answerContractInvitation } from '@/api/invite'
import { answerSpaceInvitation, JoinAnswer, type JoinIdentity } from '@/api/joining'
import type { ContractInvitationData, SpaceInvitationData } from '@/api/noticeData'
import { SpaceType } from '@/api/space'
import { getMemberships } from '@/api/spaceMember'
import { ifUnanswered } from '@/common/catchingUp'
import { getUserId } from '@/common/login'
import { openPage } from '@/platform/navigation'
import { switchToSpace } from '@/store/contractSpace'
import { contractStore } from '@/store/contractStore'
import type { Act } from './notice'

export const refuseSpace: Act = async ({ businessGroup }, host) => {
  await answerSpaceInvitation({ result: JoinAnswer.REFUSE, inviteId: businessGroup! })
  await host.reload()
}

/** Shows the charter first. A user joins an enterprise as its employee; in other spaces the user chooses a capacity. */
export const joinSpace: Act<SpaceInvitationData> = ({ businessGroup, contentData }, host) => {
  // Runs without an identity when none is asked for; the identity fields are then sent as
  // undefined.
  const join = async (identity?: JoinIdentity) => {
    const { entId, enterpriseId, industryId, industryText, isInternal } = identity ?? {}
    await answerSpaceInvitation({ result: JoinAnswer.AGREE, inviteId: businessGroup!, entId, enterpriseId, industryId, industryText, isInternal })
    await host.reload()
  }
  // The type is turned into a number first, since `===` wouldn't match one that arrives as a
  // string.
  const isAsked = [SpaceType.ORGANISATION, SpaceType.PROJECT].some(type => type === Number(contentData.spaceType))
  host.showCharter(contentData.spaceRegulation ?? '', () => isAsked ? host.askIdentity(contentData, join) : join())
}

export const enterJoinedSpace: Act<SpaceInvitationData> = async ({ contentData }) => {
  // The switch must be complete before the page opens, as the page's link doesn't name the space.
  await switchToSpace(contentData.id)
  await openPage('pages/space-details/space-details')
}

/** In these contracts people act for an organisation or project: as its member if they are one, else in a capacity that they choose. */
const spaceContracts = ['CONT_PRO', 'CONT_ORG', 'CONT_ORG_JOB']

export const answerContract = (result: 'APPROVED' | 'REJECTED'): Act<ContractInvitationData> => async ({ contentData }, host) => {
  const { id, entId, contractId, contType, partyType, userTag, spaceId, partyId, spaceType, industryId } = contentData

  async function answer(member: { entId?: number, isInternal?: number }) {
    await answerContractInvitation({ result, id, entId: member.entId, isInternal: member.isInternal })
      .catch(ifUnanswered(() => contractStore.announceMembers(contractId)))
    // Started without waiting, so that it runs alongside the call to `contractStore`; the act ends
    // when both are done.
    const reloading = host.reload()
    // REJECTED by the AGENT of PARTY_B in a CONT_ORG_JOB contract leads to `rejectContractEnter`.
    // Change any one of these, say to APPROVED, and the members are announced instead.
    const isOtherSideGone = result === 'REJECTED' && ['CONT_ENT_JOB', 'CONT_ORG_JOB'].includes(contType) && partyType === 'PARTY_B' && userTag === 'AGENT'
    if (isOtherSideGone) await contractStore.rejectContractEnter(contractId)
    else await contractStore.announceMembers(contractId)
    await reloading
  }

  // A refusal needs no capacity, and neither do contracts outside `spaceContracts`: the notice's
  // own `entId` is sent, without `isInternal`.
  if (result === 'REJECTED' || !spaceContracts.includes(contType)) return answer({ entId })
  // A missing list counts as empty. If there are several memberships, the first one is used.
  const [membership] = await getMemberships({ spaceId, opeId: partyId, spaceType, userId: getUserId()! }) ?? []
  return membership ? answer(membership) : host.askIdentity({ spaceType, industryId }, answer)
}
