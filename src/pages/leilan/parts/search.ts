import { computed } from 'vue'
import { getSearchKinds, SearchType } from '@/api/industryFeed'
import { useRecord } from '@/composables/useRecord'
import { useQuery } from '@/platform/navigation'
import { getCurrentIndustry } from '@/store/currentIndustry'
import { SearchScope } from '../queries'

/** The code that the back end gets for each scope. */
export const SEARCH_TYPE_MAP: Record<number, SearchType> = {
  [SearchScope.ALL]: SearchType.ALL,
  [SearchScope.LEADS]: SearchType.LEAD,
  [SearchScope.ENTITIES]: SearchType.ENTITY,
  [SearchScope.OPPORTUNITIES]: SearchType.OPPORTUNITY,
}

/** What the two search pages were opened for. Only a search over all kinds has a dropdown, and loads its options. */
export function useSearchScope() {
  const query = useQuery<'pages/leilan/search-page'>()
  const scope = (Number(query.searchType) || SearchScope.ALL) as SearchScope
  const hasDropdown = scope === SearchScope.ALL

  const { record: kinds, reload } = useRecord(getSearchKinds)
  const options = computed(() => kinds.value?.state.map(({ text }) => ({ label: text })) ?? [])
  if (hasDropdown) void reload()

  return { scope, hasDropdown, options, economicId: query.id || undefined, industryId: query.industryId || getCurrentIndustry().id }
}
