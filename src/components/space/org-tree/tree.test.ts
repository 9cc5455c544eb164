/*
 * Checks the path to a node and the top of the three drawn levels on a small tree.
 */
import { expect, test } from 'vitest'
import type { SpaceNode } from '@/api/space'
import { findPath, findTop } from './tree'

const node = (id: number, ...children: SpaceNode[]): SpaceNode => ({ id, spaceId: 1, children })
/**
 * A chain from 1 down to 5, with 6 as a second child of 1.
 */
const tree = node(1, node(2, node(3, node(4, node(5)))), node(6))

test.each([
  [1, [1], 1],
  [2, [1, 2], 1],
  // The selected node's children must be visible too.
  ['3', [1, 2, 3], 2],
  [4, [1, 2, 3, 4], 3],
  [5, [1, 2, 3, 4, 5], 3],
  [6, [1, 6], 1],
  [7, [], 1],
])('node %s is reached by %j and drawn below %i', (id, path, top) => {
  // Id `'3'` is a string on purpose: it must match the number 3.
  expect(findPath(tree, id).map(row => row.id)).toEqual(path)
  expect(findTop(tree, id).id).toBe(top)
})
