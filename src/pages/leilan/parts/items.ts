/*
 * Handles search results that mix leads, entities and opportunities. The kind of an item picks the
 * record behind it, the record's id goes into the list key, and opening an item leads to the
 * detail page of whichever record it carries.
 */
import { SearchType, type IndustrySearchItem } from '@/api/industryFeed'
import { openPage } from '@/platform/navigation'

/** The record that an item's kind names. An item of an unknown kind has none, and is not shown. */
export function recordOf(item: IndustrySearchItem) {
  if (item.searchType === SearchType.LEAD) return item.lqProjectLeadResp
  if (item.searchType === SearchType.ENTITY) return item.appEconomicListResp
  if (item.searchType === SearchType.OPPORTUNITY) return item.ecologicalInviteNewResp
}

/**
 * The kind is part of the key because records of different kinds may share an id, as in 1-5 and
 * 2-5.
 */
export const keyOf = (item: IndustrySearchItem): string => `${item.searchType}-${recordOf(item)?.id}`

export function openItem({ lqProjectLeadResp: lead, appEconomicListResp: entity, ecologicalInviteNewResp: opportunity }: IndustrySearchItem) {
  // Goes by the record that is present, not by searchType.
  if (lead) return openPage('pages/leilan/pro-list/improve-pro-info-detail', { id: lead.id })
  if (opportunity) return openPage('pages/leilan/trading-opportunities/opportunities-details', { id: opportunity.id })
  // With neither a lead nor an opportunity the entity must be there, so an item without any record
  // must not be opened.
  const { id, industryId, spaceId, status } = entity!
  return openPage('pages/leilan/economy/economyDetail', { id, industryId, spaceId, status })
}
