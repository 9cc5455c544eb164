import { expect, test } from 'vitest'
import type { OrgTarget } from '@/api/contractModule'
import { findTarget, keepKeys } from './findTarget'

const named = (targetName: string): OrgTarget => ({ targetName, timeLimitType: 'UNLIMITED' })

test.each([
  ['in its place', ['甲', '乙'], 1],
  ['moved up', ['乙', '丙'], 0],
  ['deleted, with another in its place', ['甲', '丙'], -1],
  ['one of two equal ones', ['乙', '乙'], 1],
])('the second target, %s', (_, names, expected) => {
  expect(findTarget(names.map(named), { target: named('乙'), index: 1 })).toBe(expected)
})

test.each([
  ['removed before it', ['乙', '丙'], [1, 2]],
  ['renamed', ['甲', '新', '丙'], [0, 1, 2]],
  ['added', ['甲', '乙', '丙', ''], [0, 1, 2, -1]],
  ['replaced, and one removed', ['新', '丙'], [0, 2]],
])('a row keeps its key when a target is %s', (_, names, formerPlaces) => {
  const rows = keepKeys([], ['甲', '乙', '丙'].map(named))
  expect(keepKeys(rows, names.map(named)).map(({ key }) => rows.findIndex(row => row.key === key))).toEqual(formerPlaces)
})

test('of two equal targets, the one whose renaming has failed keeps its key', () => {
  const rows = keepKeys([], [named(''), named('')])
  const renamed = keepKeys(rows, [named('甲'), named('')])
  expect(keepKeys(renamed, [named(''), named('')])).toEqual(rows)
})
