import { getUserIdentity } from '@/api/joining'
import { RecruitType, type InvitationDraft } from '@/api/recruitInvitation'
import { getUserId } from '@/common/login'
import { getRecord } from '@/platform/storage'
import { getCurrentSpace } from '@/store/currentSpace'
import { userStore } from '@/store/userStore'

/** An empty invitation of the current space. Its `spaceId` or `opeId` is empty if the phone doesn't know where the user works. */
export function newDraft(type: RecruitType): InvitationDraft {
  const space = getCurrentSpace()
  const isPartner = type === RecruitType.PARTNER
  return {
    inviteType: `${type}`,
    opeType: type,
    inviteName: '',
    inviteContent: '',
    industryId: space.industryId,
    spaceId: space.id ?? '',
    spaceName: space.spaceName,
    opeId: (isPartner ? getRecord('current-pro-unit').id : space.opeId) ?? '',
    signUserId: getUserId() ?? '',
    signUserName: userStore.shownName,
    signUserHeaderImg: userStore.userInfo.headImageUrl,
    ...isPartner && { business: '', spaceImg: '' },
  }
}

/** The enterprise for which the user works in the draft's project. A natural person has none. */
export async function getOwnEnterprise({ spaceId, opeId }: InvitationDraft): Promise<Partial<InvitationDraft>> {
  const identity = await getUserIdentity({ spaceId, opeId })
  if (!identity) return {}
  return { entSpaceId: identity.spaceId, entSpaceName: identity.name, entSpaceDid: identity.did, memberCount: identity.memberCount, logo: identity.logo }
}
