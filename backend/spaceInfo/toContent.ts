import { SettingsChange, SpaceType, type SpaceContent } from '@/api/space'
import { ToolCode } from '@/api/tool'
import type { Api } from '../core/api.ts'
import type { Membership } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { holds } from '../tools/holdings.ts'
import { industriesOf } from './industries.ts'

/** The tool behind the + on each home, which also serves members who are not governors. */
const creationTools: Record<SpaceType, ToolCode> = {
  [SpaceType.ORGANISATION]: ToolCode.ORG_CREATE_SUB,
  [SpaceType.PROJECT]: ToolCode.PROJECT_CREATE_WORKGROUP,
  [SpaceType.ENTERPRISE]: ToolCode.ENTERPRISE_POSITION_MGMT,
}

/** The record that the app keeps as its current space, as one member sees it. */
export function toContent(api: Api, { userId, spaceId, nodeId, role, isInternal }: Membership): SpaceContent {
  const spaces = new Spaces(api)
  const space = spaces.getSpace(spaceId)
  const { rootId, name } = spaces.getNode(nodeId)
  return {
    id: space.id,
    opeId: nodeId,
    rootOpeId: rootId,
    spaceType: space.kind,
    spaceName: space.name,
    spaceImg: space.picture,
    did: space.did,
    roleKey: role,
    rootRoleKey: spaces.roleAt(userId, rootId),
    toolOccupantBoo: spaces.membershipsOf(userId, spaceId).some(member => holds(api, userId, member.nodeId, creationTools[space.kind])),
    isModify: space.isModify ? SettingsChange.PENDING : SettingsChange.NONE,
    spaceState: space.state,
    authStatus: spaces.users.get(userId)!.authStatus,
    opeName: name,
    industryId: space.industryId ?? null,
    industryText: api.world.table('industries').get(space.industryId)?.name ?? '',
    industryIdSet: industriesOf(api, space),
    industryEntId: spaces.spaceOf(rootId).operatorEntId ?? null,
    isInternal,
  }
}
