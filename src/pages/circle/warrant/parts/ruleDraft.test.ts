import { expect, test } from 'vitest'
import { ValidityType, type WarrantRule } from '@/api/warrant'
import { dropUnasked, toDraft, toRule } from './ruleDraft'

test('a rule without materials drops its demands, and days and years keep their own numbers', () => {
  const demands = { needMaterials: 1, materialRequirements: '证明', needInstructions: 1, haveFiles: 1, needFiles: 1 }
  const rule = { validityType: ValidityType.DAYS, validityDays: 90, ...demands } as WarrantRule
  const draft = { ...toDraft(rule), needMaterials: false }
  dropUnasked(draft)
  expect(toRule(rule, draft)).toMatchObject({ validityDays: '90', materialRequirements: '', needInstructions: 0, haveFiles: 1, needFiles: 0 })
  expect(toRule(rule, { ...draft, validityType: ValidityType.YEARS }).validityDays).toBe('1')
})
