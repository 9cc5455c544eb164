/*
 * Checks which step of an approval chain counts as current, including the empty chain, which gives
 * 0, and a chain with two stopping steps, where the first one counts.
 */
import { expect, test } from 'vitest'
import { ApprovalStatus } from '@/api/payOrder'
import { findActiveIndex } from './timeline'

const { WAITING, RUNNING, APPROVED, REJECTED, REFUSED } = ApprovalStatus

test.each([
  [[], 0],
  [[RUNNING, WAITING], 0],
  [[APPROVED, APPROVED, RUNNING], 1],
  [[APPROVED, REJECTED, WAITING], 1],
  [[APPROVED, REFUSED, REJECTED], 1],
])('a chain of %j stands at step %d', (statuses, index) => {
  expect(findActiveIndex(statuses.map(status => ({ status })))).toBe(index)
})
