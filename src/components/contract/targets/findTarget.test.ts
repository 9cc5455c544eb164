import { expect, test } from 'vitest'
import type { OrgTarget } from '@/api/contractModule'
import { findTarget } from './findTarget'

const named = (targetName: string): OrgTarget => ({ targetName, timeLimitType: 'UNLIMITED' })

test.each([
  ['in its place', ['甲', '乙'], 1],
  ['moved up', ['乙', '丙'], 0],
  ['deleted, with another in its place', ['甲', '丙'], -1],
  ['one of two equal ones', ['乙', '乙'], 1],
])('the second target, %s', (_, names, expected) => {
  expect(findTarget(names.map(named), { target: named('乙'), index: 1 })).toBe(expected)
})
