/** The badge on the avatar of a contract's member. A and B are the parties. */
export const AvatarRole = {
  INITIATOR: 1,
  MEMBER_A: 2,
  MEMBER_B: 3,
  AGENT_B: 4,
  AGENT_A: 5,
  AUTHORIZER_A: 6,
  INITIATOR_AUTHORIZER_AGENT: 7,
  AUTHORIZER_B: 8,
  INITIATOR_AUTHORIZER_AGENT_A: 10,
  AUTHORIZER_AGENT_A: 11,
  INITIATOR_AGENT_A: 12,
  INITIATOR_AUTHORIZER_A: 13,
  INITIATOR_A: 14,
  AUTHORIZER_AGENT_B: 15,
  INITIATOR_AGENT_B: 16,
} as const

/** The tags that a member needs for each badge. */
const tagsOf = {
  INITIATOR_AUTHORIZER_AGENT_A: 'INITIATOR PARTY_A AUTHORIZER AGENT',
  MEMBER_A: 'PARTY_A USER',
  MEMBER_B: 'PARTY_B USER',
  AUTHORIZER_A: 'PARTY_A AUTHORIZER',
  AGENT_B: 'PARTY_B AGENT',
  INITIATOR_AGENT_A: 'INITIATOR PARTY_A AGENT',
  INITIATOR_A: 'INITIATOR PARTY_A',
  AGENT_A: 'PARTY_A AGENT',
  INITIATOR_AGENT_B: 'INITIATOR PARTY_B AGENT USER',
  AUTHORIZER_AGENT_A: 'PARTY_A AUTHORIZER AGENT',
  AUTHORIZER_AGENT_B: 'PARTY_B AUTHORIZER AGENT',
  INITIATOR: 'INITIATOR',
  AUTHORIZER_B: 'PARTY_B AUTHORIZER',
}

/** A member gets the first badge for which they have all the tags. */
const badges: Record<string, (keyof typeof tagsOf)[]> = {
  CONT_ENT_JOB: [
    'INITIATOR_AUTHORIZER_AGENT_A',
    'MEMBER_A',
    'MEMBER_B',
    'AUTHORIZER_A',
    'AGENT_B',
    'INITIATOR_AGENT_A',
    'INITIATOR_A',
    'AGENT_A',
  ],
  CONT_ORG: [
    'INITIATOR_AGENT_A',
    'INITIATOR_AGENT_B',
    'AUTHORIZER_AGENT_A',
    'AUTHORIZER_AGENT_B',
    'MEMBER_A',
    'MEMBER_B',
    'AGENT_A',
    'AGENT_B',
    'INITIATOR_A',
    'INITIATOR',
  ],
  CONT_ORG_JOB: [
    'AUTHORIZER_AGENT_A',
    'MEMBER_A',
    'MEMBER_B',
    'AUTHORIZER_AGENT_B',
    'AGENT_B',
    'AUTHORIZER_B',
    'INITIATOR_A',
  ],
  CONT_PRO: [
    'INITIATOR_AGENT_A',
    'MEMBER_A',
    'MEMBER_B',
    'AGENT_A',
    'AGENT_B',
    'INITIATOR_A',
    'INITIATOR',
  ],
  CONT_INDUSTRY: [
    'INITIATOR_AUTHORIZER_AGENT_A',
    'MEMBER_A',
    'MEMBER_B',
    'AUTHORIZER_AGENT_B',
    'AUTHORIZER_A',
    'AGENT_B',
    'INITIATOR_AGENT_A',
    'INITIATOR_A',
    'AGENT_A',
    'AUTHORIZER_B',
  ],
}

/** The avatar badge of a contract's member, derived from the member's tags; 0 means no badge. */
export function getAvatarRole(tags: string[] | null | undefined, contractType: string): number {
  const badge = badges[contractType]?.find(name => tagsOf[name].split(' ').every(tag => tags?.includes(tag)))
  return badge ? AvatarRole[badge] : 0
}
