import { queryUser, type InviteCandidate } from '@/api/invite'
import { enumsType } from '@/common/enums'
import { isSame } from '@/common/isSame'
import { showToast } from '@/platform/feedback'
import { callPageBelow, goBack } from '@/platform/navigation'
import { inviteStore } from '@/store/inviteStore'
import { userStore } from '@/store/userStore'

/** The rules for finding one person for the invitation that the page below prepares. */

const { ORGANIZE, PROJECT, COMPANY } = enumsType.SPACT_TYPE
const { SOURCE } = enumsType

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
  const isBarred = !!isInternal && !!inOpe && userTag === 'AGENT' && (spaceType === PROJECT || (spaceType === COMPANY && isPostContract))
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

const steps: Record<string, Record<'card' | 'handBack', string[]>> = {
  [COMPANY]: { card: [SOURCE.COM_SPACE_MEMBER, SOURCE.COM_TOOL_SPACE_MEMBER], handBack: [SOURCE.COM_POST_SIGN_B] },
  [ORGANIZE]: { card: [SOURCE.ORG_OR_PRO_MEMBER], handBack: [SOURCE.ORG_CONTRACT_B, SOURCE.ORG_CONTRACT_MEMBER_B, SOURCE.ORG_POST_SIGN] },
  [PROJECT]: { card: [SOURCE.ORG_OR_PRO_MEMBER], handBack: [SOURCE.PRO_MEMBER_B, SOURCE.PRO_MEMBER_A, SOURCE.PRO_SIGN_A, SOURCE.PRO_SIGN_B] },
}

/** The step after a person is chosen: 'card' opens their card to invite them into the space, 'handBack' returns them to the page below. */
export function getNextStep(spaceType: string, source = ''): 'card' | 'handBack' | undefined {
  return (['card', 'handBack'] as const).find(step => steps[spaceType]?.[step].includes(source))
}

/** The warning about inviting an outsider to a position contract. */
export function getWarning(): string {
  const word = inviteStore.inviteIdentity.spaceType === ORGANIZE ? '组织' : '企业'
  return `他暂未加入您的${word}，若邀请他将会收到合约签订消息，确定入席后即可参与签约`
}
