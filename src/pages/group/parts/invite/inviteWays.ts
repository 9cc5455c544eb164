/** What the invitation page offers and asks, by the kind of invitation. */
import type { InviteCandidate } from '@/api/invite'
import { spaceTypeNames, SpaceTypeText, type SpaceType } from '@/api/space'
import { inviteQuestions } from '@/components/invite/inviteDialogs'
import type { Question } from '@/components/kit/question-dialog.vue'
import type { Invitation, InviteIdentity } from '@/store/inviteStore'
import { ListType } from '@/utils/inviteOpeners'
import { getInviteSource, InviteSource } from '@/utils/inviteSource'

/** The ways that open no picker. The others are named by their `ListType`. */
export const WayType = { PHONE: 5, DID: 6, SCAN: 7, SPACE_CARD: 9 } as const

/**
 * One way to find the person to invite, as a row of the page.
 */
export interface InviteWay {
  /**
   * Both sets of numbers share this field, so a new WayType must not reuse a number of ListType,
   * or two ways could not be told apart.
   */
  type: ListType | typeof WayType[keyof typeof WayType]
  title: string
  icon: string
  /** The way stays once the contract is signed. */
  tag?: boolean
}

/**
 * A function, because the wording depends on the invitation while type and icon stay the same.
 */
const fromEnterprise = (title: string): InviteWay => ({ type: ListType.OWN_ENTERPRISE, title, icon: 'ph-buildings' })
const fromOrganisation: InviteWay = { type: ListType.ORGANISATION, title: '从本组织空间内选择', icon: 'ph-tree-structure' }
const fromProject: InviteWay = { type: ListType.PROJECT, title: '从项目数字空间内选择', icon: 'ph-kanban' }
const fromPartyA: InviteWay = { type: ListType.PARTY_A_GROUP, title: '从甲方工作组内选择', icon: 'ph-users-three' }
const fromFriends: InviteWay = { type: ListType.FRIENDS, title: '从好友中选择', icon: 'ph-users' }
const byPhone: InviteWay = { type: WayType.PHONE, title: '通过手机号查找', icon: 'ph-device-mobile' }
const byDid: InviteWay = { type: WayType.DID, title: '通过 DID 查找', icon: 'ph-fingerprint' }
const byScan: InviteWay = { type: WayType.SCAN, title: '扫描数字名片', icon: 'ph-scan' }
const bySpaceCard: InviteWay = { type: WayType.SPACE_CARD, title: '通过数字空间名片邀请', icon: 'ph-qr-code' }

/**
 * For invitations to a contract. The order here is the order in which the page gets the ways.
 */
const outsidersToContract = [fromFriends, byPhone, byDid, byScan]
/**
 * The DID way is copied before it gets its longer title, so the shared object keeps the short one
 * for contracts.
 */
const outsidersToSpace = [byPhone, { ...byDid, title: '通过数字身份 DID 查找' }, bySpaceCard]
const toEnterprise = [...outsidersToSpace, { ...fromFriends, title: '通过好友邀请' }]

/**
 * Partial, because a source may have no ways of its own; getWays then gives an empty list. The tag
 * is set on copies, so the same way can outlast the signing for one source and not for another:
 * choosing from the organisation stays for ORG_CONTRACT_SIGN_OR_MEMBER_A but goes for
 * ORG_CONTRACT_B.
 */
export const INVITE_WAYS: Partial<Record<InviteSource, InviteWay[]>> = {
  [InviteSource.ORG_OR_PRO_MEMBER]: [fromEnterprise('从我的企业内邀请'), ...outsidersToSpace],
  [InviteSource.COM_SPACE_MEMBER]: toEnterprise,
  [InviteSource.COM_TOOL_SPACE_MEMBER]: toEnterprise,

  [InviteSource.PRO_SIGN_A]: [fromPartyA],
  [InviteSource.PRO_MEMBER_A]: [fromPartyA],
  [InviteSource.PRO_SIGN_B]: outsidersToContract,
  [InviteSource.PRO_MEMBER_B]: [fromEnterprise('从已加入的企业内选择'), { ...fromProject, tag: true }, ...outsidersToContract],

  [InviteSource.ORG_CONTRACT_SIGN_OR_MEMBER_A]: [{ ...fromOrganisation, tag: true }],
  [InviteSource.ORG_CONTRACT_B]: [fromOrganisation, ...outsidersToContract],
  [InviteSource.ORG_CONTRACT_MEMBER_B]: [fromEnterprise('从已加入的企业内选择'), ...outsidersToContract],
  [InviteSource.COM_POST_SIGN_B]: [fromEnterprise('从本企业空间内选择'), ...outsidersToContract],
}

/** There are none when the page was opened by its address, since nobody has then said what the invitation is for. */
export function getWays(invitation: Invitation): InviteWay[] {
  const { inviteInfo: { spaceId, signedFlag }, inviteIdentity: { isInternal } } = invitation
  // The space's id stands for an invitation that was really prepared. Without it the source is not
  // even asked for.
  const source = spaceId ? getInviteSource(invitation) : undefined
  // An undefined source and a source without an entry both end as an empty list.
  const ways = (source && INVITE_WAYS[source]) ?? []
  // The two conditions work independently. A signed contract leaves only tagged ways, so the six
  // of PRO_MEMBER_B shrink to the project one. A set isInternal takes out only the way through
  // one's own enterprise, tagged or not. A missing signedFlag counts as unsigned.
  return ways.filter(({ type, tag }) => (signedFlag !== 'Y' || tag) && !(isInternal && type === ListType.OWN_ENTERPRISE))
}

/**
 * The checks go from the widest to the narrowest: first space or contract, then member or
 * representative, then the side. The order matters, since a space invitation returns before
 * userTag is looked at. Any partyType other than PARTY_A gets party B's wording, and
 * isPostContract changes the title only on that side of an organisation.
 */
export function getPageTitle({ contractOrSpace, spaceType, partyType, userTag, isPostContract }: InviteIdentity): string {
  if (contractOrSpace === 'space') {
    const kind = spaceType === SpaceTypeText.ENTERPRISE && partyType === 'PARTY_S' ? '企业/机构' : spaceTypeNames[Number(spaceType) as SpaceType]
    return `添加${kind}数字空间成员`
  }
  if (userTag !== 'AGENT') return '邀请签约成员'
  if (partyType === 'PARTY_A') return spaceType === SpaceTypeText.ORGANISATION ? '邀请上级签约代表' : '邀请甲方签约代表'
  return spaceType === SpaceTypeText.ORGANISATION && !isPostContract ? '邀请下级签约代表' : '邀请乙方签约代表'
}

/** Only an invitation to a position's holder must be confirmed before it is sent. */
export function getQuestion(identity: InviteIdentity, members: InviteCandidate[]): Question | undefined {
  // One candidate with a falsy inOpe makes this false. For an empty list it is true.
  const isMember = members.every(({ inOpe }) => inOpe)
  if (identity.spaceType === SpaceTypeText.ENTERPRISE) return inviteQuestions.enterpriseAgent(isMember)
  // Whatever fits neither case falls through to undefined, which means that there is nothing to
  // confirm.
  if (identity.spaceType === SpaceTypeText.ORGANISATION && identity.userTag === 'AGENT' && identity.isPostContract) return inviteQuestions.organisationAgent(isMember, identity)
}
