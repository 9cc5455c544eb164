import { isTemporary, SpaceType } from '@/api/space'
import { ToolCode, type ToolGrant } from '@/api/tool'
import { toolsGrantedToOrganisation, toolsGrantedToPerson } from '../contracts/signedTerms.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { isAuthenticated, isGovernor, Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { getTool, toolsOf } from './catalogue.ts'

/** A tool that someone holds at a node. A locked one is shown, and gives no right. */
export interface Holding extends ToolGrant { isLocked: boolean }

/** Governors hold all tools of their kind of space, but those of a lower organisation only what its contract grants. */
function grantsOfGovernors(api: Api, nodeId: number): ToolGrant[] {
  const spaces = new Spaces(api)
  const { kind } = spaces.spaceOf(nodeId)
  if (kind === SpaceType.ORGANISATION && spaces.getNode(nodeId).parentId) return toolsGrantedToOrganisation(api, nodeId)
  return toolsOf(kind).map(({ toolCode, auths = [] }) => ({ toolCode, authKeys: auths.map(({ authKey }) => authKey) }))
}

/** What someone holds as a governor and by his position contracts. It is worked out from the role and the signed contracts, never stored. */
export function holdingsOf(api: Api, userId: number, nodeId: number): Holding[] {
  const spaces = new Spaces(api)
  const member = spaces.memberAt(userId, nodeId)
  if (!member || isTemporary(member.role)) return []
  const space = spaces.getSpace(member.spaceId)
  const grants = [...isGovernor(member) ? grantsOfGovernors(api, nodeId) : [], ...toolsGrantedToPerson(api, userId, nodeId)]
  const isUnverified = space.kind === SpaceType.ENTERPRISE && !isAuthenticated(space)
  return toolsOf(space.kind).flatMap(({ toolCode }) => {
    const own = grants.filter(grant => grant.toolCode === toolCode)
    const isLocked = isUnverified && toolCode !== ToolCode.ENTERPRISE_SPACE_MEMBER_MGMT
    return own.length ? [{ toolCode, authKeys: [...new Set(own.flatMap(({ authKeys }) => authKeys))], isLocked }] : []
  })
}

export const holds = (api: Api, userId: number, nodeId: number, toolCode: ToolCode, authKey?: string): boolean =>
  holdingsOf(api, userId, nodeId).some(held => held.toolCode === toolCode && !held.isLocked && (!authKey || held.authKeys.includes(authKey)))

/** The ids of all who hold a tool, or one right within it, at a node. */
export const holdersOf = (api: Api, nodeId: number, toolCode: ToolCode, authKey?: string): number[] =>
  new Spaces(api).membersOf(nodeId).map(({ userId }) => userId).filter(userId => holds(api, userId, nodeId, toolCode, authKey))

/** Runs `follow` whenever somebody may have lost a tool: it comes with a role or a position contract, and goes with them. */
export function onHoldingsChanged({ events }: Api, follow: () => void): void {
  for (const event of ['memberLeft', 'roleChanged', 'contractSigned'] as const) events.on(event, follow)
}

/** Every call behind a tool begins with this, since any page can be opened by its address. */
export function mustHold(api: Api, user: User, nodeId: number, toolCode: ToolCode, authKey?: string): void {
  const { toolName, auths } = getTool(toolCode)
  if (!holds(api, user.id, nodeId, toolCode)) throw new Refusal(`您暂无${toolName}工具使用权限`)
  if (holds(api, user.id, nodeId, toolCode, authKey)) return
  throw new Refusal(`您暂无${auths?.find(auth => auth.authKey === authKey)?.authName ?? '该'}功能使用权限`)
}

const memberTools = {
  [SpaceType.ORGANISATION]: ToolCode.ORG_MEMBER_MGMT,
  [SpaceType.PROJECT]: ToolCode.PROJECT_MEMBER_MGMT,
  [SpaceType.ENTERPRISE]: ToolCode.ENTERPRISE_SPACE_MEMBER_MGMT,
}

export const mustHoldMemberTool = (api: Api, user: User, nodeId: number): void =>
  mustHold(api, user, nodeId, memberTools[new Spaces(api).spaceOf(nodeId).kind])
