/*
 * Builds the record of a space from one membership, joining the fields of the space, the node, the
 * user and the industry. The tools are looked up across all the user's memberships in the space.
 */
import { SettingsChange, type SpaceContent } from '@/api/space'
import type { Api } from '../core/api.ts'
import { holdingsOf } from '../tools/holdings.ts'
import { industriesOf } from './industries.ts'
import type { Membership } from './records.ts'
import { Spaces } from './spaces.ts'

/** The record that the app keeps as its current space, as one member sees it. */
export function toContent(api: Api, { userId, spaceId, nodeId, role, isInternal }: Membership): SpaceContent {
  const spaces = new Spaces(api)
  const space = spaces.getSpace(spaceId)
  const { rootId, name } = spaces.getNode(nodeId)
  // `roleKey` is the role at this node and `rootRoleKey` that at the top of the tree, empty for
  // someone who isn't there. The operator is read from the root's space, as it covers all
  // organisations below.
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
    toolOccupantBoo: spaces.membershipsOf(userId, spaceId).some(member => holdingsOf(api, userId, member.nodeId).length > 0),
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
