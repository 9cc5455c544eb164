import { enumsType } from '@/common/enums'
import type { Invitation, InviteIdentity } from '@/store/inviteStore'

const { SOURCE, SPACT_TYPE: { ORGANIZE, PROJECT, COMPANY } } = enumsType

export type InviteSource = typeof SOURCE[keyof typeof SOURCE]

type Rule = [spaceType: string, partyType: InviteIdentity['partyType'], inviteType: InviteIdentity['inviteType'], source: InviteSource, signedFlag?: 'Y']

/** The first rule that fits decides. */
const rules: Rule[] = [
  [COMPANY, 'PARTY_B', 'ADD_AGENT', SOURCE.COM_POST_SIGN_B],
  [COMPANY, 'PARTY_S', 'ADD_MEMBER', SOURCE.COM_SPACE_MEMBER],
  [COMPANY, 'PARTY_T', 'ADD_MEMBER', SOURCE.COM_TOOL_SPACE_MEMBER],

  [ORGANIZE, 'PARTY_A', 'ADD_AGENT', SOURCE.ORG_CONTRACT_SIGN_OR_MEMBER_A],
  [ORGANIZE, 'PARTY_A', 'ADD_MEMBER', SOURCE.ORG_CONTRACT_SIGN_OR_MEMBER_A],
  [ORGANIZE, 'PARTY_B', 'ADD_AGENT', SOURCE.ORG_CONTRACT_B],
  [ORGANIZE, 'PARTY_B', 'ADD_MEMBER', SOURCE.ORG_CONTRACT_SIGN_OR_MEMBER_A, 'Y'],
  [ORGANIZE, 'PARTY_B', 'ADD_MEMBER', SOURCE.ORG_CONTRACT_MEMBER_B],
  [ORGANIZE, 'PARTY_T', 'ADD_MEMBER', SOURCE.ORG_OR_PRO_MEMBER],

  [PROJECT, 'PARTY_A', 'ADD_AGENT', SOURCE.PRO_SIGN_A],
  [PROJECT, 'PARTY_A', 'ADD_MEMBER', SOURCE.PRO_MEMBER_A],
  [PROJECT, 'PARTY_B', 'ADD_AGENT', SOURCE.PRO_SIGN_B],
  [PROJECT, 'PARTY_B', 'ADD_MEMBER', SOURCE.PRO_MEMBER_B],
  [PROJECT, 'PARTY_T', 'ADD_MEMBER', SOURCE.ORG_OR_PRO_MEMBER],
]

/** The kind of an invitation. It decides which ways are offered and what happens with the people who are chosen. */
export function getInviteSource({ inviteInfo, inviteIdentity: identity }: Invitation): InviteSource | undefined {
  if (identity.isDirectInvite) return SOURCE.GENERAL
  const rule = rules.find(([spaceType, partyType, inviteType, , signedFlag]) =>
    spaceType === identity.spaceType && partyType === identity.partyType && inviteType === identity.inviteType
    && (!signedFlag || signedFlag === inviteInfo.signedFlag))
  return rule?.[3]
}
