/*
 * Checks how a stored budget reads, how typed text is cleaned and which bounds are refused.
 */
import { expect, test } from 'vitest'
import { BudgetType } from '@/api/projectRules'
import { filterNum, findBudgetFault, formatBudget } from './budget'

const { FIXED, RANGE } = BudgetType

// A fixed budget ignores its upper bound. In a range, a lower bound of 0 is printed but an empty
// one is dropped.
test.each([
  [FIXED, 0, 0, ''],
  [FIXED, null, null, ''],
  [FIXED, '12.5', 40, '12.5'],
  [RANGE, 0, 0, ''],
  [RANGE, 0, 10, '0-10'],
  [RANGE, 10, 0, '10'],
  [RANGE, '', 20, '20'],
])('a budget of type %i from %j to %j reads %j', (budgetType, budget, budgetMax, text) => {
  expect(formatBudget({ budgetType, budget, budgetMax })).toBe(text)
})

// Surplus decimals are cut off, not rounded.
test.each([['00.5', '0.5'], ['007', '7'], ['12.345', '12.34'], ['1.2.3', '1.2'], ['1..5万', '1.5'], ['万', '']])('%s is cleaned to %j', (typed, amount) => {
  expect(filterNum(typed)).toBe(amount)
})

// Bounds are compared as numbers, so 10 equals 10.0.
test.each([
  ['9', '10', undefined],
  ['10', '', undefined],
  ['10', '10.0', '金额区间至少相差0.01'],
  ['11', '9', '起始金额不能大于结束金额'],
  ['', '100000', '单笔金额不能超过99999'],
])('the range from %j to %j has the fault %j', (lower, upper, fault) => {
  expect(findBudgetFault(lower, upper)).toBe(fault)
})
