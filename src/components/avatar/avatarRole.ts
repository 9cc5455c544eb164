import { enums } from './enums'

const { AVATAR_ROLE } = enums

/** The tags that a member needs for each badge. */
const tagsOf = {
  PUBLISHERAUTHAGENTPARTA: 'INITIATOR PARTY_A AUTHORIZER AGENT',
  CLIENT: 'PARTY_A USER',
  CONTRACTOR: 'PARTY_B USER',
  AUTHORIZATIONCLIENT: 'PARTY_A AUTHORIZER',
  PROXYCONTRACTOR: 'PARTY_B AGENT',
  PARTAINITIALAGENT: 'INITIATOR PARTY_A AGENT',
  PARTAINITIATOR: 'INITIATOR PARTY_A',
  PROXYCLIENT: 'PARTY_A AGENT',
  PARTYBAGENTININTIAL: 'INITIATOR PARTY_B AGENT USER',
  PARTAAUTHORAGENT: 'PARTY_A AUTHORIZER AGENT',
  PARTYBAUTHORAGENT: 'PARTY_B AUTHORIZER AGENT',
  PUBLISHER: 'INITIATOR',
  AUTHORIZATIONCONTRACTOR: 'PARTY_B AUTHORIZER',
}

/** A member gets the first badge for which they have all the tags. */
const badges: Record<string, (keyof typeof tagsOf)[]> = {
  CONT_ENT_JOB: [
    'PUBLISHERAUTHAGENTPARTA',
    'CLIENT',
    'CONTRACTOR',
    'AUTHORIZATIONCLIENT',
    'PROXYCONTRACTOR',
    'PARTAINITIALAGENT',
    'PARTAINITIATOR',
    'PROXYCLIENT',
  ],
  CONT_ORG: [
    'PARTAINITIALAGENT',
    'PARTYBAGENTININTIAL',
    'PARTAAUTHORAGENT',
    'PARTYBAUTHORAGENT',
    'CLIENT',
    'CONTRACTOR',
    'PROXYCLIENT',
    'PROXYCONTRACTOR',
    'PARTAINITIATOR',
    'PUBLISHER',
  ],
  CONT_ORG_JOB: [
    'PARTAAUTHORAGENT',
    'CLIENT',
    'CONTRACTOR',
    'PARTYBAUTHORAGENT',
    'PROXYCONTRACTOR',
    'AUTHORIZATIONCONTRACTOR',
    'PARTAINITIATOR',
  ],
  CONT_PRO: [
    'PARTAINITIALAGENT',
    'CLIENT',
    'CONTRACTOR',
    'PROXYCLIENT',
    'PROXYCONTRACTOR',
    'PARTAINITIATOR',
    'PUBLISHER',
  ],
  CONT_INDUSTRY: [
    'PUBLISHERAUTHAGENTPARTA',
    'CLIENT',
    'CONTRACTOR',
    'PARTYBAUTHORAGENT',
    'AUTHORIZATIONCLIENT',
    'PROXYCONTRACTOR',
    'PARTAINITIALAGENT',
    'PARTAINITIATOR',
    'PROXYCLIENT',
    'AUTHORIZATIONCONTRACTOR',
  ],
}

/** The avatar badge of a contract's member, derived from the member's tags; 0 means no badge. */
export function getAvatarRole(tags: string[] | null | undefined, contractType: string): number {
  const badge = badges[contractType]?.find(name => tagsOf[name].split(' ').every(tag => tags?.includes(tag)))
  return badge ? AVATAR_ROLE[badge] : 0
}
