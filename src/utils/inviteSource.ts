/*
 * Classifies an invitation by its space type, its party and what it invites to. `getInviteSource`
 * settles direct invites first and looks up the others in the `rules` table from top to bottom. A
 * combination without a row, such as ENTERPRISE with PARTY_A, gives `undefined`, so callers have
 * to allow for that.
 */
import { SpaceTypeText } from '@/api/space'
import type { Invitation, InviteIdentity } from '@/store/inviteStore'

/** The kinds of invitations. */
export const InviteSource = {
  GENERAL: '0',
  ORG_OR_PRO_MEMBER: '1',
  PRO_MEMBER_B: '2',
  PRO_MEMBER_A: '3',
  ORG_CONTRACT_SIGN_OR_MEMBER_A: '4',
  ORG_CONTRACT_B: '5',
  ORG_CONTRACT_MEMBER_B: '6',
  ORG_POST_SIGN: '7',
  COM_POST_SIGN_B: '8',
  BUSINESS_CARD_INVITE: '9',
  COM_SPACE_MEMBER: '10',
  COM_TOOL_SPACE_MEMBER: '11',
  PRO_SIGN_A: '12',
  PRO_SIGN_B: '13',
} as const
export type InviteSource = typeof InviteSource[keyof typeof InviteSource]

const { ORGANISATION, PROJECT, ENTERPRISE } = SpaceTypeText

/**
 * A row without `signedFlag` fits whatever flag the invitation carries. A row with it must
 * therefore stand above its twin without it: ORGANISATION, PARTY_B and ADD_MEMBER give '4' if the
 * flag is 'Y', and otherwise fall through to the next row and give '6'.
 */
type Rule = [spaceType: SpaceTypeText, partyType: InviteIdentity['partyType'], inviteType: InviteIdentity['inviteType'], source: InviteSource, signedFlag?: 'Y']

/** The first rule that fits decides. */
const rules: Rule[] = [
  [ENTERPRISE, 'PARTY_B', 'ADD_AGENT', InviteSource.COM_POST_SIGN_B],
  [ENTERPRISE, 'PARTY_S', 'ADD_MEMBER', InviteSource.COM_SPACE_MEMBER],
  [ENTERPRISE, 'PARTY_T', 'ADD_MEMBER', InviteSource.COM_TOOL_SPACE_MEMBER],

  [ORGANISATION, 'PARTY_A', 'ADD_AGENT', InviteSource.ORG_CONTRACT_SIGN_OR_MEMBER_A],
  [ORGANISATION, 'PARTY_A', 'ADD_MEMBER', InviteSource.ORG_CONTRACT_SIGN_OR_MEMBER_A],
  [ORGANISATION, 'PARTY_B', 'ADD_AGENT', InviteSource.ORG_CONTRACT_B],
  [ORGANISATION, 'PARTY_B', 'ADD_MEMBER', InviteSource.ORG_CONTRACT_SIGN_OR_MEMBER_A, 'Y'],
  [ORGANISATION, 'PARTY_B', 'ADD_MEMBER', InviteSource.ORG_CONTRACT_MEMBER_B],
  [ORGANISATION, 'PARTY_T', 'ADD_MEMBER', InviteSource.ORG_OR_PRO_MEMBER],

  [PROJECT, 'PARTY_A', 'ADD_AGENT', InviteSource.PRO_SIGN_A],
  [PROJECT, 'PARTY_A', 'ADD_MEMBER', InviteSource.PRO_MEMBER_A],
  [PROJECT, 'PARTY_B', 'ADD_AGENT', InviteSource.PRO_SIGN_B],
  [PROJECT, 'PARTY_B', 'ADD_MEMBER', InviteSource.PRO_MEMBER_B],
  [PROJECT, 'PARTY_T', 'ADD_MEMBER', InviteSource.ORG_OR_PRO_MEMBER],
]

/** The kind of an invitation. It decides which ways are offered and what happens with the people who are chosen. */
export function getInviteSource({ inviteInfo, inviteIdentity: identity }: Invitation): InviteSource | undefined {
  // The table isn't asked, so a direct invite stays GENERAL even where a row would fit.
  if (identity.isDirectInvite) return InviteSource.GENERAL
  for (const [spaceType, partyType, inviteType, source, signedFlag] of rules) {
    const fits = spaceType === identity.spaceType && partyType === identity.partyType && inviteType === identity.inviteType
    if (fits && (!signedFlag || signedFlag === inviteInfo.signedFlag)) return source
  }
}
