import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { EconomyEntity } from './economy'
import type { ProjectLead } from './lead'
import type { TradingOpportunity } from './opportunity'

export const SearchType = { ALL: 'all', LEAD: 'project_lead', ENTITY: 'economic', OPPORTUNITY: 'ecological' } as const
export type SearchType = typeof SearchType[keyof typeof SearchType]

/** An entry of the feed or of a search result. It holds the one record that its `searchType` names. */
export interface IndustrySearchItem {
  searchType: SearchType
  lqProjectLeadResp?: ProjectLead
  appEconomicListResp?: EconomyEntity
  ecologicalInviteNewResp?: TradingOpportunity
}

/** An entry of the feed's navigation row. `routerUrl` is a page's path with a leading slash. */
export interface PageRegionItem { id: number, name: string, icon: string, routerUrl: string }
export const FEED_REGION = 1000

export const getNavEntries = call.post<{ type: typeof FEED_REGION, industryId: Id }, PageRegionItem[] | null>('/zanth-system/app/pageRegionItem/list')
export const countNavTap = call.post<{ id: Id }>('/zanth-system/app/pageRegionItem/addClickCount/:id')
export const getRecommendations = call.post<Paging & { industryId: Id }, Rows<IndustrySearchItem>>('/zanth-core-biz/app/search/recommend')

export interface SearchKind { id: SearchType, text: string }
/** An entry that the search bar has just added has no id yet. */
export interface SearchHistoryEntry { id?: number, keyword: string }

/** All kinds come first, then leads, entities and opportunities. */
export const getSearchKinds = call.get<void, { state: SearchKind[] }>('/zanth-core-biz/app/search/items')
/** The back end adds the keyword to the user's history. */
export const searchIndustry = call.post<Paging & { keyword: string, industryId: Id, searchType: SearchType, economicId?: Id }, Rows<IndustrySearchItem>>(
  '/zanth-core-biz/app/search/pageList',
)
export const getSearchHistory = call.post<{ industryId: Id }, SearchHistoryEntry[] | null>('/zanth-core-biz/app/search/history/:industryId')
export const deleteSearchEntry = call.deleteOnce<{ id: Id }>('/zanth-core-biz/app/search/delete/:id')
export const clearSearchHistory = call.delete<{ industryId: Id }>('/zanth-core-biz/app/search/deleteAll/:industryId')
