import { call, type Id, type Paging, type Rows } from '@/common/call'

export const CategoryLevel = { FIRST: 1, SECOND: 2 } as const
export type CategoryLevel = typeof CategoryLevel[keyof typeof CategoryLevel]

/** A node of the two-level tree by which trading opportunities are classified. */
export interface TradeCategory { id: number, title: string, typeLevel: CategoryLevel, parentId: number | null }

export interface CategoryFilter {
  typeLevel: CategoryLevel
  parentId?: Id
  /** Only nodes that are on display. */
  displaySts: 1
  /** Only first-level nodes that have a second level. */
  existsLeve2DataFlag?: 'Y'
  /** Only nodes under which an opportunity is published: anywhere, or in the given industry or economy entity. */
  existsEcologicalDataFlag?: 'Y'
  industryId?: Id
  economicId?: Id
}

export const getCategories = call.post<CategoryFilter, TradeCategory[]>('/zanth-contract/app/contractType/list')
export const findCategories = call.post<CategoryFilter & Paging, Rows<TradeCategory>>('/zanth-contract/app/contractType/pageList')
