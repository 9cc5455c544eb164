/** Who may do what on each of the five member pages. */
import { hasSeats, type ContractBaseInfo, type ContractType } from '@/api/contract'
import { isAgent, isInvited, JoinStatus, PARTY_SIZE, type ButtonCode, type ContractMember, type Party } from '@/api/contractMember'
import type { ViewerRole } from './viewerRole'

interface Rights {
  disband: ViewerRole[]
  agentLeave: ViewerRole[]
  removeAll?: ViewerRole[]
  add: Record<Party, ViewerRole[]>
  remove: Record<Party, ViewerRole[]>
  /** These may add to an empty party B, which invites the holder of the position. */
  addHolder?: ViewerRole[]
  /** These may add to a party B that has people but no representative. */
  addWithoutAgent?: ViewerRole[]
}

const initiators: ViewerRole[] = ['initiator', 'initiatorAgentA', 'initiatorAgentB']
const leaders: Record<Party, ViewerRole[]> = {
  PARTY_A: ['agentA', 'authorizerA', 'authorizingAgentA', 'initiatorAgentA'],
  PARTY_B: ['agentB', 'authorizerB', 'initiatorAgentB'],
}
const betweenNodes: Rights = { disband: initiators, agentLeave: ['agentA', 'agentB'], removeAll: initiators, add: leaders, remove: leaders }

const initiatorsOnA: ViewerRole[] = ['initiatorAuthorizingAgentA', 'initiatorAgentA', 'initiatorAuthorizerA', 'initiatorOnA']
const addersOfA: ViewerRole[] = [...initiatorsOnA, 'authorizerA', 'authorizingAgentA']
const agentsOfA: ViewerRole[] = ['agentA', 'authorizingAgentA', 'initiatorAgentA', 'initiatorAuthorizingAgentA']
const leadersOfB: ViewerRole[] = ['agentB', 'authorizerB', 'authorizingAgentB']

const rights: Record<ContractType, Rights> = {
  CONT_PRO: betweenNodes,
  CONT_ORG: betweenNodes,
  CONT_ENT_JOB: {
    disband: ['initiator'],
    agentLeave: ['agentB'],
    add: { PARTY_A: ['initiator', 'authorizerA'], PARTY_B: [] },
    remove: { PARTY_A: ['initiator', 'authorizerA'], PARTY_B: [] },
    addHolder: ['initiator'],
  },
  CONT_ORG_JOB: {
    disband: ['initiatorAuthorizingAgentA', 'initiatorAgentA', 'initiatorOnA'],
    agentLeave: ['agentB', 'authorizingAgentB'],
    add: { PARTY_A: [...addersOfA, 'agentA'], PARTY_B: leadersOfB },
    remove: { PARTY_A: agentsOfA, PARTY_B: leadersOfB },
    addHolder: [...initiatorsOnA, 'agentB', 'authorizerB'],
    addWithoutAgent: addersOfA,
  },
  CONT_INDUSTRY: {
    disband: [],
    agentLeave: [],
    add: { PARTY_A: addersOfA, PARTY_B: leadersOfB },
    remove: { PARTY_A: [...agentsOfA, 'authorizerA', 'initiatorAuthorizerA'], PARTY_B: leadersOfB },
  },
}

export interface Standing extends Pick<ContractBaseInfo, 'signedFlag' | 'sts'> {
  kind: ContractType
  role?: ViewerRole
  /** Only the page of an enterprise's position asks for them. */
  permissions?: ButtonCode[]
}

export type Exit = 'disband' | 'agentLeave' | 'memberLeave'

const holds = ({ role }: Standing, roles: ViewerRole[] = []) => !!role && roles.includes(role)

/** The way out that the top bar offers. No role has more than one. */
export function getExit(standing: Standing): Exit | undefined {
  const { kind, signedFlag, sts, permissions } = standing
  const isPermitted = (code: ButtonCode) => permissions?.includes(code) ?? true
  if (holds(standing, ['memberA', 'memberB'])) return isPermitted('quit_channel') ? 'memberLeave' : undefined
  // Where there are seats the icon stays during a confirmation, and a tap tells why it can't be used.
  if (signedFlag !== 'N' || (sts === 'CONFIRMING' && !hasSeats(kind)) || !isPermitted('break_channel')) return
  return (['disband', 'agentLeave'] as const).find(exit => holds(standing, rights[kind][exit]))
}

export interface PartyControls { canAdd: boolean, canRemove: boolean, canRemoveAll: boolean }

export function getPartyControls(standing: Standing, party: Party, members: ContractMember[]): PartyControls {
  const { add, remove, removeAll, addHolder, addWithoutAgent } = rights[standing.kind]
  if (!members.length) return { canAdd: party === 'PARTY_B' && holds(standing, addHolder), canRemove: false, canRemoveAll: false }

  const isOpen = !hasSeats(standing.kind) || standing.signedFlag === 'N'
  const lacksAgent = party === 'PARTY_B' && !members.some(isAgent)
  const isAdder = holds(standing, add[party]) || (lacksAgent && holds(standing, addWithoutAgent))
  return {
    canAdd: isOpen && isAdder && members.length < PARTY_SIZE,
    canRemove: isOpen && holds(standing, remove[party]),
    canRemoveAll: isOpen && holds(standing, removeAll),
  }
}

/**
 * While a seat changes hands the party shows one representative: the present one, marked as waiting.
 * A successor who is a plain member of the party is still listed as such.
 */
export function foldSuccessor(members: ContractMember[]): ContractMember[] {
  const agents = members.filter(isAgent)
  const successor = agents.find(isInvited)
  const present = agents.find(agent => agent !== successor)
  if (!successor || !present) return members
  const isMember = successor.memberTagList.includes('USER')
  return members
    .filter(member => member !== successor || isMember)
    .map(member => agents.includes(member) ? { ...member, requestStatus: member === present ? JoinStatus.INVITED : JoinStatus.JOINED } : member)
}
