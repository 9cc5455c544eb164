import type { SpaceNode } from '@/api/space'

/** Project nodes drawn like organisations: whatever isn't known as unsigned counts as signed. */
export const toOrgTree = (node: SpaceNode): SpaceNode => ({
  ...node,
  orgName: node.proName ?? '',
  orgState: node.proState === 20 ? 10 : 0,
  children: node.children?.map(toOrgTree),
})
