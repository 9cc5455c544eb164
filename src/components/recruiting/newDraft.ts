import { getUserIdentity } from '@/api/joining'
import { RecruitType, type InvitationDraft } from '@/api/recruitInvitation'
import { getUserId } from '@/common/login'
import { findWorkUnit, getCurrentSpace } from '@/store/currentSpace'
import { userStore } from '@/store/userStore'

/** An empty invitation of the current space. Its `spaceId` is empty if the phone doesn't know where the user works. */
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
    // A project's work unit isn't known here: `findPlace` asks for it.
    opeId: isPartner ? '' : space.opeId || '',
    signUserId: getUserId() ?? '',
    signUserName: userStore.shownName,
    signUserHeaderImg: userStore.userInfo.headImageUrl,
    business: isPartner ? '' : undefined,
    spaceImg: isPartner ? '' : undefined,
  }
}

/** Where an invitation of the current project stands: the work unit, and the enterprise for which the user works there. A natural person has none. */
export async function findPlace({ spaceId }: InvitationDraft): Promise<Partial<InvitationDraft>> {
  const { id: opeId } = await findWorkUnit()
  if (!opeId) return {}
  const identity = await getUserIdentity({ spaceId, opeId })
  if (!identity) return { opeId }
  return { opeId, entSpaceId: identity.spaceId, entSpaceName: identity.name, entSpaceDid: identity.did, memberCount: identity.memberCount, logo: identity.logo }
}
