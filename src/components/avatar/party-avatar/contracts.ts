import { enums } from '@/common/enums'
import { agent, authorizer, colours, publisher, type AvatarProps, type RoleLook } from '../avatar-drawing/avatar'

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

const { AVATAR_ROLE: ROLE } = enums

/** The role badges, using the contract's names for its two parties. */
function getLooks(partyA: string, partyB: string): Record<number, RoleLook> {
  const initiator = { words: partyA, fill: colours.purple }
  const empty = { ...agent, isWide: true }
  return {
    [ROLE.PUBLISHER]: { words: '发', ...publisher },
    [ROLE.CLIENT]: initiator,
    [ROLE.CONTRACTOR]: { words: partyB, fill: colours.blue },
    [ROLE.PROXYCONTRACTOR]: { words: `代${partyB}`, ...agent },
    [ROLE.PROXYCLIENT]: { words: `代${partyA}`, ...agent },
    [ROLE.AUTHORIZATIONCLIENT]: { ...authorizer, isWide: true },
    [ROLE.PROXYPUBLICKAUTHORIZATION]: agent,
    [ROLE.PUBLISHERAUTHAGENTPARTA]: empty,
    [ROLE.PARTAAUTHORAGENT]: empty,
    [ROLE.PARTAINITIALAGENT]: { words: `代${partyA}`, ...agent },
    [ROLE.PARTAININTIALAUTHOR]: empty,
    [ROLE.PARTAINITIATOR]: initiator,
    [ROLE.PARTYBAUTHORAGENT]: { ring: agent.ring },
    [ROLE.PARTYBAGENTININTIAL]: { ring: agent.ring },
  }
}

const agentAndAuthorizer = { words: '代授', ...agent }
const parties = [ROLE.CLIENT, ROLE.CONTRACTOR]
const representatives = [
  ROLE.PROXYCONTRACTOR,
  ROLE.PROXYCLIENT,
  ROLE.AUTHORIZATIONCLIENT,
  ROLE.AUTHORIZATIONCONTRACTOR,
  ROLE.PUBLISHERAUTHAGENTPARTA,
  ROLE.PARTAAUTHORAGENT,
  ROLE.PARTAINITIALAGENT,
  ROLE.PARTYBAUTHORAGENT,
]

/** The badges and member rights of each contract type. */
export const contracts: Record<string, Contract> = {
  CONT_ENT_JOB: {
    looks: {
      ...getLooks('甲', '乙'),
      [ROLE.AUTHORIZATIONCLIENT]: { words: '代授', ...authorizer },
      [ROLE.PROXYPUBLICKAUTHORIZATION]: { words: '代发授', ...agent },
      [ROLE.PUBLISHERAUTHAGENTPARTA]: { words: '授代', ...agent },
      [ROLE.PARTAAUTHORAGENT]: agentAndAuthorizer,
      [ROLE.PARTAININTIALAUTHOR]: { words: '授甲', ...agent },
    },
    removable: [ROLE.CLIENT],
    permission: 'remove_a',
  },
  CONT_INDUSTRY: {
    looks: {
      ...getLooks('甲', '乙'),
      [ROLE.PUBLISHERAUTHAGENTPARTA]: agentAndAuthorizer,
      [ROLE.PARTAAUTHORAGENT]: agentAndAuthorizer,
      [ROLE.PARTYBAUTHORAGENT]: agentAndAuthorizer,
    },
    removable: parties,
  },
  CONT_ORG_JOB: {
    looks: {
      ...getLooks('委', '受'),
      [ROLE.AUTHORIZATIONCONTRACTOR]: { words: '授受', fill: colours.sky },
      [ROLE.PUBLISHERAUTHAGENTPARTA]: agentAndAuthorizer,
      [ROLE.PARTAAUTHORAGENT]: agentAndAuthorizer,
      [ROLE.PARTYBAUTHORAGENT]: agentAndAuthorizer,
    },
    removable: parties,
  },
  CONT_ORG: {
    looks: {
      ...getLooks('上', '下'),
      [ROLE.PARTAAUTHORAGENT]: agentAndAuthorizer,
      [ROLE.PARTYBAUTHORAGENT]: agentAndAuthorizer,
      [ROLE.PARTYBAGENTININTIAL]: { words: '代下', fill: colours.blue, ring: agent.ring },
    },
    removable: parties,
    replaceable: [...representatives, ROLE.PARTYBAGENTININTIAL],
  },
  CONT_PRO: { looks: getLooks('甲', '乙'), removable: parties, replaceable: representatives },
}
