/*
 * Checks which page a motion leads to, by its kind, its stage and its jump flag, and which motions
 * lead nowhere.
 */
import { expect, test, vi } from 'vitest'
import type { SpaceMotion } from '@/api/sharedGovernance'
import { findMotionLink } from './motionLinks'

vi.mock('@/platform/navigation', () => ({ openPage: (path: string) => path.split('/').at(-1) }))

// The last three rows have no link for different reasons: the jump flag is 0, the stage 30 - 20 =
// 10 is out of range, and rule changes have no vote page.
test.each([
  [1, 10, 1, 'space-set'],
  [1, 13, 1, 'voting-details'],
  [3, 30, undefined, 'change-log'],
  [4, 41, 1, 'spaceGovernanceVote'],
  [5, 50, 1, 'space-rule'],
  [2, 21, 0, undefined],
  [2, 30, 1, undefined],
  [5, 51, 1, undefined],
] as const)('a motion %i/%i with isJump %s opens %s', (parentMotionType, motionType, isJump, page) => {
  const motion = { parentMotionType, motionType, isJump } as SpaceMotion
  // Without a link the optional call gives undefined, which the last rows expect.
  expect(findMotionLink(motion)?.(motion)).toBe(page)
})
