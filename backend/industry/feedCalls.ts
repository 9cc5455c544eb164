import * as calls from '@/api/industryFeed'
import { SearchType, type IndustrySearchItem } from '@/api/industryFeed'
import { isFound } from '@/common/isFound'
import { publishedEntities } from '../business/entities.ts'
import { publishedOpportunities } from '../business/opportunities.ts'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { findLeadsWhere, isPublished, toProjectLead } from './leads.ts'

const HISTORY_LENGTH = 20

const searchKinds = [
  { id: SearchType.ALL, text: '综合' },
  { id: SearchType.LEAD, text: '项目' },
  { id: SearchType.ENTITY, text: '经济体' },
  { id: SearchType.OPPORTUNITY, text: '交易机会' },
]

/** All that is published in an industry. The three kinds take turns, each with its newest first. */
function listPublished(api: Api, industryId: number, readerId: number): IndustrySearchItem[] {
  const leads = findLeadsWhere(api, lead => isPublished(lead) && lead.industryId === industryId)
  const kinds: IndustrySearchItem[][] = [
    leads.map(lead => ({ searchType: SearchType.LEAD, lqProjectLeadResp: toProjectLead(api, lead, readerId) })),
    publishedOpportunities(api, industryId).map(opportunity => ({ searchType: SearchType.OPPORTUNITY, ecologicalInviteNewResp: opportunity })),
    publishedEntities(api, industryId).map(entity => ({ searchType: SearchType.ENTITY, appEconomicListResp: entity })),
  ]
  return kinds.flatMap(items => items.map((item, turn) => ({ item, turn }))).sort((a, b) => a.turn - b.turn).map(({ item }) => item)
}

function searchableTexts({ lqProjectLeadResp: lead, appEconomicListResp: entity, ecologicalInviteNewResp: opportunity }: IndustrySearchItem): string[] {
  if (lead) return [lead.projectName, lead.hamletBusinessDesc, lead.provinceName, lead.cityName, lead.areaName]
  if (entity) return [entity.name, entity.introduce, entity.provinceName, entity.cityName, entity.districtName, ...entity.tagList]
  return opportunity ? [opportunity.inviteName, opportunity.inviteContent, opportunity.entName, opportunity.categoryOneName, ...opportunity.labels] : []
}

/** The feed of an industry, and the search in it. */
export function feedCalls(api: Api): void {
  const entries = api.world.table('navEntries')
  const words = api.world.table('searchWords')
  const inIndustry = { industryId: read.id }

  /** The newest comes first. */
  const historyOf = (userId: number, industryId: number) => words.filter(word => word.userId === userId && word.industryId === industryId).reverse()

  function remember(userId: number, industryId: number, keyword: string) {
    const history = historyOf(userId, industryId)
    const kept = history.filter(word => word.keyword !== keyword).slice(0, HISTORY_LENGTH - 1)
    for (const word of history) if (!kept.includes(word)) words.remove(word.id)
    words.add({ userId, industryId, keyword })
  }

  api.answer(calls.getNavEntries, inIndustry, (_user, { industryId }) => entries.filter(entry => entry.industryId === industryId))

  api.answer(calls.countNavTap, { id: read.id }, (_user, { id }) => {
    const entry = entries.get(id)
    if (!entry) throw new Refusal('入口不存在')
    entry.clickCount++
  })

  api.answer(calls.getRecommendations, { ...inIndustry, ...read.paging }, (user, query) => pageOf(listPublished(api, query.industryId, user.id), query))

  api.answer(calls.getSearchKinds, {}, () => ({ state: searchKinds }))

  api.answer(calls.searchIndustry, {
    ...inIndustry,
    ...read.paging,
    keyword: read.words(200),
    searchType: read.oneOf(SearchType),
    economicId: read.optional(read.id),
  }, (user, { industryId, keyword, searchType, economicId, ...paging }) => {
    remember(user.id, industryId, keyword)
    const found = listPublished(api, industryId, user.id)
      .filter(item => searchType === SearchType.ALL || item.searchType === searchType)
      .filter(item => !economicId || item.ecologicalInviteNewResp?.economicId === economicId)
      .filter(item => searchableTexts(item).some(text => isFound(text, keyword)))
    return pageOf(found, paging)
  })

  api.answer(calls.getSearchHistory, inIndustry, (user, { industryId }) => historyOf(user.id, industryId).map(({ id, keyword }) => ({ id, keyword })))

  api.answer(calls.deleteSearchEntry, { id: read.id }, (user, { id }) => {
    if (words.get(id)?.userId !== user.id) throw new Refusal('搜索记录不存在')
    words.remove(id)
  })

  api.answer(calls.clearSearchHistory, inIndustry, (user, { industryId }) => {
    for (const { id } of historyOf(user.id, industryId)) words.remove(id)
  })
}
