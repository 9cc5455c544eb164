import { BudgetType, MAX_BUDGET, type Budget } from '@/api/projectRules'

/** "10" or "10-50", without a unit. Empty if no budget is given. */
export function formatBudget({ budgetType, budget, budgetMax }: Budget): string {
  const lower = Number(budget) || 0
  const upper = budgetType === BudgetType.RANGE ? Number(budgetMax) || 0 : 0
  if (!upper) return lower ? String(lower) : ''
  return budget == null || budget === '' ? String(upper) : `${lower}-${upper}`
}

/** Makes an amount with at most two decimals of whatever was typed. */
export function filterNum(typed: string): string {
  const digits = typed.replace(/[^\d.]/g, '').replace(/\.{2,}/g, '.').replace(/^0+\./, '0.').replace(/^0+(?=[1-9])/, '')
  return digits.match(/^\d*\.?\d{0,2}/)![0]
}

/** What is wrong with a fixed amount or with the bounds of a range. A bound may be left empty. */
export function findBudgetFault(lower: string, upper = ''): string | undefined {
  if (Math.max(Number(lower), Number(upper)) > MAX_BUDGET) return '单笔金额不能超过99999'
  if (!lower || !upper) return
  if (Number(lower) > Number(upper)) return '起始金额不能大于结束金额'
  if (Number(lower) === Number(upper)) return '金额区间至少相差0.01'
}

export const quickRanges = [
  { label: '0-10万', lower: 0, upper: 10 },
  { label: '10-50万', lower: 10, upper: 50 },
  { label: '50-100万', lower: 50, upper: 100 },
  { label: '100-200万', lower: 100, upper: 200 },
  { label: '200-500万', lower: 200, upper: 500 },
  { label: '500-1000万', lower: 500, upper: 1000 },
  { label: '1000-2000万', lower: 1000, upper: 2000 },
  { label: '2000万以上', lower: 2000, upper: 9999 },
]
