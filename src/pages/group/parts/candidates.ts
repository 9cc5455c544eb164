import { queryUser, type InviteCandidate } from '@/api/invite'
import { SpaceTypeText } from '@/api/space'
import { isSame } from '@/common/isSame'
import { showToast } from '@/platform/feedback'
import { callPageBelow, goBack } from '@/platform/navigation'
import { inviteStore } from '@/store/inviteStore'
import { userStore } from '@/store/userStore'
import { InviteSource } from '@/utils/inviteSource'

/** The rules for finding one person for the invitation that the page below prepares. */

export interface Found {
  userInfo: InviteCandidate
  /** How many more people the invitation can take. */
  limitedNumber: number
}

export async function findCandidate(by: { phoneNo: string } | { did: string }, joinTargetType: 'JION_TO_SPACE' | 'JOIN_TO_CONTRACT'): Promise<Found | undefined> {
  const { inviteInfo: { spaceId, opeId, contractId }, inviteIdentity: { partyType, spaceType, userTag } } = inviteStore
  const reply = await queryUser({
    selectType: 'did' in by ? 'DID' : 'PHONE',
    ...by,
    spaceId,
    opeId,
    partyType,
    spaceType,
    opeSpaceType: spaceType,
    joinTargetType,
    contractId: joinTargetType === 'JOIN_TO_CONTRACT' ? contractId : undefined,
  })
  const userInfo = reply?.queryUserList?.[0]
  if (userInfo) return { userInfo, limitedNumber: userTag === 'USER' ? reply.ableJoinMemberCount : 1 }
  showToast('查不到当前用户')
}

/** If the person can't be invited, shows the reason and returns true. */
export function isRefused({ userId, isInternal, inOpe }: InviteCandidate): boolean {
  const { userTag, spaceType, isPostContract } = inviteStore.inviteIdentity
  if (isSame(userId, userStore.userInfo.id)) {
    showToast('禁止邀请自己')
    return true
  }
  // A natural person can't be a party's representative.
  const takesNoNaturalPerson = spaceType === SpaceTypeText.PROJECT || (spaceType === SpaceTypeText.ENTERPRISE && isPostContract)
  const isBarred = !!isInternal && !!inOpe && userTag === 'AGENT' && takesNoNaturalPerson
  if (isBarred) showToast('使用共享经济服务身份的个人用户无法作为代表参与签约', { duration: 2000 })
  return isBarred
}

declare module '@/platform/navigation' {
  interface PageMethods {
    /** The page that opened a search for people gets the person who was chosen. */
    handleAddMember: (found: Found) => void
    /** The search page empties its field after an invitation was sent. */
    initPageDate: () => void
  }
}

/** Hands the person to the page that asked, and returns to it. */
export function handBack(found: Found): void {
  callPageBelow('handleAddMember', found)
  goBack()
}

/** The step after a person is chosen: 'card' opens their card to invite them into the space, 'handBack' returns them to the page below. */
const nextSteps: Record<SpaceTypeText, Partial<Record<string, 'card' | 'handBack'>>> = {
  [SpaceTypeText.ENTERPRISE]: {
    [InviteSource.COM_SPACE_MEMBER]: 'card',
    [InviteSource.COM_TOOL_SPACE_MEMBER]: 'card',
    [InviteSource.COM_POST_SIGN_B]: 'handBack',
  },
  [SpaceTypeText.ORGANISATION]: {
    [InviteSource.ORG_OR_PRO_MEMBER]: 'card',
    [InviteSource.ORG_CONTRACT_B]: 'handBack',
    [InviteSource.ORG_CONTRACT_MEMBER_B]: 'handBack',
    [InviteSource.ORG_POST_SIGN]: 'handBack',
  },
  [SpaceTypeText.PROJECT]: {
    [InviteSource.ORG_OR_PRO_MEMBER]: 'card',
    [InviteSource.PRO_MEMBER_A]: 'handBack',
    [InviteSource.PRO_MEMBER_B]: 'handBack',
    [InviteSource.PRO_SIGN_A]: 'handBack',
    [InviteSource.PRO_SIGN_B]: 'handBack',
  },
}
export const getNextStep = (spaceType: SpaceTypeText, source = '') => nextSteps[spaceType][source]

/** The warning about inviting an outsider to a position contract. */
export function getWarning(): string {
  const word = inviteStore.inviteIdentity.spaceType === SpaceTypeText.ORGANISATION ? '组织' : '企业'
  return `他暂未加入您的${word}，若邀请他将会收到合约签订消息，确定入席后即可参与签约`
}
