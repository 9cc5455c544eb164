import { CategoryLevel, findCategories, getCategories, type CategoryFilter, type TradeCategory } from '@/api/category'
import { pageOf } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { publishedOpportunities } from './opportunities.ts'

const readFilter = {
  typeLevel: read.oneOf(CategoryLevel),
  parentId: read.optional(read.id),
  existsLeve2DataFlag: read.optional(read.oneOf(['Y'])),
  existsEcologicalDataFlag: read.optional(read.oneOf(['Y'])),
  industryId: read.optional(read.id),
  economicId: read.optional(read.id),
}

type Filter = Omit<CategoryFilter, 'displaySts'> & { industryId?: number, economicId?: number }

function listCategories(api: Api, { typeLevel, parentId, existsLeve2DataFlag, existsEcologicalDataFlag, industryId, economicId }: Filter): TradeCategory[] {
  const all = api.world.table('categories').all()
  const idsInUse = publishedOpportunities(api, industryId, economicId).flatMap(({ categoryOneId, categoryTwoId }) => [categoryOneId, categoryTwoId])
  return all
    .filter(node => typeLevel === (node.parentId ? CategoryLevel.SECOND : CategoryLevel.FIRST) && (!parentId || node.parentId === parentId))
    .filter(node => !existsLeve2DataFlag || node.parentId || all.some(child => child.parentId === node.id))
    .filter(node => !existsEcologicalDataFlag || idsInUse.includes(node.id))
    .map(node => ({ id: node.id, title: node.title, typeLevel, parentId: node.parentId ?? null }))
}

export function categoryCalls(api: Api): void {
  api.answer(getCategories, readFilter, (_user, filter) => listCategories(api, filter))
  api.answer(findCategories, { ...readFilter, ...read.paging }, (_user, filter) => pageOf(listCategories(api, filter), filter))
}
