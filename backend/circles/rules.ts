import { ValidityType, type MaterialTerms, type WarrantDefinition } from '@/api/warrant'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Circle, Rule } from './records.ts'

export const noMaterials: MaterialTerms = { needMaterials: 0, materialRequirements: '', needInstructions: 0, haveFiles: 0, needFiles: 0 }

export function getDefinition({ world }: Api, id: number): WarrantDefinition {
  const definition = world.table('warrantDefinitions').get(id)
  if (!definition) throw new Refusal('权证不存在')
  return definition
}

export const rulesOf = ({ world }: Api, circle: Circle): Rule[] => world.table('warrantRules').filter(({ circleId }) => circleId === circle.id)
export const findRule = (api: Api, circle: Circle, definitionId: number): Rule | undefined =>
  rulesOf(api, circle).find(rule => rule.definitionId === definitionId)

/** Makes these the warrants that the circle grants. A new one is valid for a year and asks for no materials. */
export function setWarrants(api: Api, circle: Circle, definitionIds: number[]): void {
  const rules = api.world.table('warrantRules')
  for (const { id, definitionId } of rulesOf(api, circle)) {
    if (!definitionIds.includes(definitionId)) rules.remove(id)
  }
  for (const definitionId of definitionIds) {
    if (findRule(api, circle, definitionId)) continue
    rules.add({ circleId: circle.id, definitionId, validityType: ValidityType.YEARS, validityDays: 1, ...noMaterials })
  }
}

export const toMaterialTerms = ({ needMaterials, materialRequirements, needInstructions, haveFiles, needFiles }: MaterialTerms): MaterialTerms =>
  ({ needMaterials, materialRequirements, needInstructions, haveFiles, needFiles })
