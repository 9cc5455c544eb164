import type { SpaceNode } from '@/api/space'
import { isSame } from '@/common/isSame'

/** The nodes from the top of a tree down to one of them; empty when it isn't there. */
export function findPath(tree: SpaceNode | null | undefined, id: number | string | undefined): SpaceNode[] {
  if (!tree) return []
  if (isSame(tree.id, id)) return [tree]
  for (const child of tree.children ?? []) {
    const path = findPath(child, id)
    if (path.length) return [tree, ...path]
  }
  return []
}

/** Only three levels are drawn. This finds the top node for which the selected node and its children are among them. */
export function findTop(tree: SpaceNode, id: number | string | undefined): SpaceNode {
  const path = findPath(tree, id)
  const levels = path.at(-1)?.children?.length ? 2 : 3
  return path[Math.max(0, path.length - levels)] ?? tree
}
