import { SpaceState, type SpaceNode } from '@/api/space'

/** Converts project nodes for the organisation tree. A node counts as signed unless it is known to be unsigned. */
export const toOrgTree = (node: SpaceNode): SpaceNode => ({
  ...node,
  orgName: node.proName ?? '',
  orgState: node.proState === SpaceState.UNIT_UNSIGNED ? SpaceState.UNSIGNED : SpaceState.NORMAL,
  children: node.children?.map(toOrgTree),
})
