import { toBit } from '@/api/circle'
import { ValidityType, type WarrantRule } from '@/api/warrant'

/** A rule as its form holds it. Days and years each keep their own number while the user tries the other. */
export function toDraft(rule: WarrantRule) {
  const numberFor = (type: ValidityType) => rule.validityType === type ? String(rule.validityDays) : '1'
  const draft = {
    validityType: rule.validityType,
    days: numberFor(ValidityType.DAYS),
    years: numberFor(ValidityType.YEARS),
    needMaterials: !!rule.needMaterials,
    materialRequirements: rule.materialRequirements ?? '',
    needInstructions: !!rule.needInstructions,
    haveFiles: !!rule.haveFiles,
    needFiles: !!rule.needFiles,
  }
  dropUnasked(draft)
  return draft
}
export type RuleDraft = ReturnType<typeof toDraft>

/** Clears the demands that hang on a switch which is off. */
export function dropUnasked(draft: RuleDraft): void {
  if (!draft.needMaterials) Object.assign(draft, { materialRequirements: '', needInstructions: false, needFiles: false })
  if (!draft.haveFiles) draft.needFiles = false
}

export const toRule = (loaded: WarrantRule, draft: RuleDraft): WarrantRule => ({
  ...loaded,
  validityType: draft.validityType,
  validityDays: draft.validityType === ValidityType.DAYS ? draft.days : draft.years,
  needMaterials: toBit(draft.needMaterials),
  materialRequirements: draft.materialRequirements,
  needInstructions: toBit(draft.needInstructions),
  haveFiles: toBit(draft.haveFiles),
  needFiles: toBit(draft.needFiles),
})
