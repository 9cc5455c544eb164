/*
 * Answers the calls that show how nodes hang together: a branch below one node, a whole tree, and
 * the user's own work units. `toTree` builds the nested form by calling itself for each child, and
 * looks up the user's role afresh at each node. Nothing here writes, and no call requires
 * membership.
 */
import { getOrgTree, getProTree } from '@/api/addressBook'
import { getAllWorkUnits, getOrgBranch, getProBranch, getWorkUnits, SpaceState, SpaceType, type SpaceNode, type WorkUnit } from '@/api/space'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Node } from './records.ts'
import { Spaces } from './spaces.ts'

/** A node with everything below it, and the user's role at each. */
export function toTree(api: Api, userId: number, node: Node): SpaceNode {
  const spaces = new Spaces(api)
  // Filtered before counting, so that `childrenSize` agrees with `children`. Whatever lies below a
  // task group drops out with it.
  const children = spaces.childrenOf(node).filter(({ isTaskGroup }) => !isTaskGroup)
  const ownFields = spaces.getSpace(node.spaceId).kind === SpaceType.ORGANISATION
    ? { orgName: node.name, orgState: node.isSigned ? SpaceState.NORMAL : SpaceState.UNSIGNED }
    : { proName: node.name, proState: node.isSigned ? SpaceState.NORMAL : SpaceState.UNIT_UNSIGNED }
  return {
    id: node.id,
    spaceId: node.spaceId,
    ...ownFields,
    roleKey: spaces.roleAt(userId, node.id),
    childrenSize: children.length,
    memberCount: spaces.fullMembersOf(node.id).length,
    children: children.map(child => toTree(api, userId, child)),
  }
}

/** The structure of organisations and projects. It is public, as every space's card shows it. */
export function treeCalls(api: Api): void {
  const spaces = new Spaces(api)

  // Climbs until `parentId` is 0 and lists from the top down, the node itself last: for C below B
  // below A it gives A, B, C.
  const pathTo = (node: Node): Node[] => node.parentId ? [...pathTo(spaces.getNode(node.parentId)), node] : [node]

  for (const getBranch of [getOrgBranch, getProBranch as typeof getOrgBranch]) {
    api.answer(getBranch, { opeId: read.id }, (user, { opeId }) => {
      const node = spaces.getNode(opeId)
      return { ...toTree(api, user.id, node), breadcrumbPath: pathTo(node).map(({ id, spaceId, name }) => ({ id, spaceId, nodeName: name })) }
    })
  }

  for (const getTree of [getOrgTree, getProTree]) {
    // Any node of a tree will do, as the answer starts from its root.
    api.answer(getTree, { opeId: read.id }, (user, { opeId }) => toTree(api, user.id, spaces.getNode(spaces.getNode(opeId).rootId)))
  }

  // One entry for each membership, so a project's root is among them if the user is in it.
  // Temporary members are listed here but not counted in `memberCount`.
  const unitsOf = (userId: number, spaceId: number): WorkUnit[] => spaces.membershipsOf(userId, spaceId).map(({ nodeId, role }) => {
    const { id, parentId, name } = spaces.getNode(nodeId)
    return { id, spaceId, parentId, roleKey: role, customProName: name, memberCount: spaces.fullMembersOf(id).length, proPartyId: id }
  })
  api.answer(getAllWorkUnits, { spaceId: read.id }, (user, { spaceId }) => unitsOf(user.id, spaceId))
  // Differs from the call above only in leaving out the task groups.
  api.answer(getWorkUnits, { spaceId: read.id }, (user, { spaceId }) => unitsOf(user.id, spaceId).filter(({ id }) => !spaces.getNode(id).isTaskGroup))
}
