/*
 * Finds the one role a viewer has in a contract from the member tags he carries. One table holds
 * the tags each role needs, another the order in which roles are tried for each contract type, and
 * the lookup returns the first role that fits. Extra tags don't rule a role out, so several roles
 * may fit the same viewer and the order decides between them.
 */
import type { ContractType } from '@/api/contract'
import type { MemberTag } from '@/api/contractMember'

/** The tags that a viewer needs for each role. */
const tagsOf = {
  initiator: ['INITIATOR'],
  memberA: ['PARTY_A', 'USER'],
  memberB: ['PARTY_B', 'USER'],
  agentA: ['PARTY_A', 'AGENT'],
  agentB: ['PARTY_B', 'AGENT'],
  authorizerA: ['PARTY_A', 'AUTHORIZER'],
  authorizerB: ['PARTY_B', 'AUTHORIZER'],
  authorizingAgentA: ['PARTY_A', 'AUTHORIZER', 'AGENT'],
  authorizingAgentB: ['PARTY_B', 'AUTHORIZER', 'AGENT'],
  initiatorOnA: ['INITIATOR', 'PARTY_A'],
  initiatorAgentA: ['INITIATOR', 'PARTY_A', 'AGENT'],
  initiatorAgentB: ['INITIATOR', 'PARTY_B', 'AGENT'],
  initiatorAuthorizerA: ['INITIATOR', 'PARTY_A', 'AUTHORIZER'],
  initiatorAuthorizingAgentA: ['INITIATOR', 'PARTY_A', 'AUTHORIZER', 'AGENT'],
} satisfies Record<string, MemberTag[]>

/**
 * Taken from the table's keys, so a misspelt role in the orders below fails to compile.
 */
export type ViewerRole = keyof typeof tagsOf

/**
 * A role that needs more tags stands before the roles that need only part of them, or it would
 * never be reached. A role that is left out is never returned: a viewer with PARTY_B, AUTHORIZER
 * and AGENT becomes agentB here, not authorizingAgentB.
 */
const betweenNodes: ViewerRole[] = [
  'initiatorAgentA',
  'initiatorAgentB',
  'authorizingAgentA',
  'agentB',
  'authorizerB',
  'agentA',
  'memberB',
  'authorizerA',
  'memberA',
  'initiator',
]

/** The viewer has the first role for which he has all the tags. */
const orders: Record<ContractType, ViewerRole[]> = {
  CONT_ENT_JOB: ['memberA', 'initiator', 'agentB', 'authorizerA'],
  CONT_PRO: betweenNodes,
  CONT_ORG: betweenNodes,
  CONT_ORG_JOB: [
    'initiatorAuthorizingAgentA',
    'initiatorAuthorizerA',
    'initiatorAgentA',
    'authorizingAgentA',
    'authorizingAgentB',
    'memberA',
    'memberB',
    'agentB',
    'authorizerB',
    'authorizerA',
    'agentA',
    'initiatorOnA',
  ],
  CONT_INDUSTRY: [
    'memberA',
    'memberB',
    'initiatorAuthorizingAgentA',
    'authorizingAgentA',
    'initiatorAgentA',
    'agentA',
    'initiatorAuthorizerA',
    'initiatorOnA',
    'authorizingAgentB',
    'agentB',
    'authorizerB',
    'authorizerA',
  ],
}

/**
 * Without tags the result is undefined, since every role needs at least one. In CONT_ENT_JOB the
 * tags INITIATOR, PARTY_A and USER give memberA, although initiator would fit too, because memberA
 * is tried first.
 */
export const getViewerRole = (kind: ContractType, tags: MemberTag[] = []): ViewerRole | undefined =>
  orders[kind].find(role => tagsOf[role].every(tag => tags.includes(tag)))
