import type { ContractType } from '@/api/contract'
import { agent, authorizer, colours, initiator, type AvatarProps, type RoleLook } from '../avatar-drawing/avatar'
import { AvatarRole } from '../avatarRole'

export interface PartyAvatarProps extends AvatarProps {
  userId?: number | string
  /** 'Y' once the contract is signed. */
  signedFlag?: string
  partyType?: string
  sts?: string
  /** Called when the user taps a representative whom the party may replace. */
  onUpdatePartyAgent?: (agent: { role: number, changeUserId?: number | string, isWaiting: boolean }) => void
}

interface Contract {
  looks: Record<number, RoleLook>
  /** The roles of members who may be removed. */
  removable: number[]
  permission?: string
  /** After the signing nobody can be removed, but representatives with these roles can be replaced. */
  replaceable?: number[]
}

/** The role badges, using the contract's names for its two parties. */
function getLooks(partyA: string, partyB: string): Record<number, RoleLook> {
  const memberA = { words: partyA, fill: colours.purple }
  const empty = { ...agent, isWide: true }
  return {
    [AvatarRole.INITIATOR]: { words: '发', ...initiator },
    [AvatarRole.MEMBER_A]: memberA,
    [AvatarRole.MEMBER_B]: { words: partyB, fill: colours.blue },
    [AvatarRole.AGENT_B]: { words: `代${partyB}`, ...agent },
    [AvatarRole.AGENT_A]: { words: `代${partyA}`, ...agent },
    [AvatarRole.AUTHORIZER_A]: { ...authorizer, isWide: true },
    [AvatarRole.INITIATOR_AUTHORIZER_AGENT]: agent,
    [AvatarRole.INITIATOR_AUTHORIZER_AGENT_A]: empty,
    [AvatarRole.AUTHORIZER_AGENT_A]: empty,
    [AvatarRole.INITIATOR_AGENT_A]: { words: `代${partyA}`, ...agent },
    [AvatarRole.INITIATOR_AUTHORIZER_A]: empty,
    [AvatarRole.INITIATOR_A]: memberA,
    [AvatarRole.AUTHORIZER_AGENT_B]: { ring: agent.ring },
    [AvatarRole.INITIATOR_AGENT_B]: { ring: agent.ring },
  }
}

const agentAndAuthorizer = { words: '代授', ...agent }
const parties = [AvatarRole.MEMBER_A, AvatarRole.MEMBER_B]
const representatives = [
  AvatarRole.AGENT_B,
  AvatarRole.AGENT_A,
  AvatarRole.AUTHORIZER_A,
  AvatarRole.AUTHORIZER_B,
  AvatarRole.INITIATOR_AUTHORIZER_AGENT_A,
  AvatarRole.AUTHORIZER_AGENT_A,
  AvatarRole.INITIATOR_AGENT_A,
  AvatarRole.AUTHORIZER_AGENT_B,
]

/** The badges and member rights of each contract type. */
export const contracts: Record<ContractType, Contract> = {
  CONT_ENT_JOB: {
    looks: {
      ...getLooks('甲', '乙'),
      [AvatarRole.AUTHORIZER_A]: { words: '代授', ...authorizer },
      [AvatarRole.INITIATOR_AUTHORIZER_AGENT]: { words: '代发授', ...agent },
      [AvatarRole.INITIATOR_AUTHORIZER_AGENT_A]: { words: '授代', ...agent },
      [AvatarRole.AUTHORIZER_AGENT_A]: agentAndAuthorizer,
      [AvatarRole.INITIATOR_AUTHORIZER_A]: { words: '授甲', ...agent },
    },
    removable: [AvatarRole.MEMBER_A],
    permission: 'remove_a',
  },
  CONT_INDUSTRY: {
    looks: {
      ...getLooks('甲', '乙'),
      [AvatarRole.INITIATOR_AUTHORIZER_AGENT_A]: agentAndAuthorizer,
      [AvatarRole.AUTHORIZER_AGENT_A]: agentAndAuthorizer,
      [AvatarRole.AUTHORIZER_AGENT_B]: agentAndAuthorizer,
    },
    removable: parties,
  },
  CONT_ORG_JOB: {
    looks: {
      ...getLooks('委', '受'),
      [AvatarRole.AUTHORIZER_B]: { words: '授受', fill: colours.sky },
      [AvatarRole.INITIATOR_AUTHORIZER_AGENT_A]: agentAndAuthorizer,
      [AvatarRole.AUTHORIZER_AGENT_A]: agentAndAuthorizer,
      [AvatarRole.AUTHORIZER_AGENT_B]: agentAndAuthorizer,
    },
    removable: parties,
  },
  CONT_ORG: {
    looks: {
      ...getLooks('上', '下'),
      [AvatarRole.AUTHORIZER_AGENT_A]: agentAndAuthorizer,
      [AvatarRole.AUTHORIZER_AGENT_B]: agentAndAuthorizer,
      [AvatarRole.INITIATOR_AGENT_B]: { words: '代下', fill: colours.blue, ring: agent.ring },
    },
    removable: parties,
    replaceable: [...representatives, AvatarRole.INITIATOR_AGENT_B],
  },
  CONT_PRO: { looks: getLooks('甲', '乙'), removable: parties, replaceable: representatives },
}
