import { SpaceState, type SpaceNode } from '@/api/space'

/** Project nodes drawn like organisations: whatever isn't known as unsigned counts as signed. */
export const toOrgTree = (node: SpaceNode): SpaceNode => ({
  ...node,
  orgName: node.proName ?? '',
  orgState: node.proState === SpaceState.UNIT_UNSIGNED ? SpaceState.UNSIGNED : SpaceState.NORMAL,
  children: node.children?.map(toOrgTree),
})
