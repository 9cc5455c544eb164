import type { Id } from '@/common/call'

/** What the industry search looks for. Under ALL, the options of its dropdown have the same numbers. */
export const SearchScope = { ALL: 0, LEADS: 1, ENTITIES: 2, OPPORTUNITIES: 3 } as const
export type SearchScope = typeof SearchScope[keyof typeof SearchScope]

/** `id` narrows a search for opportunities to those of one economy entity. */
interface SearchQuery { searchType: SearchScope, id?: Id, industryId?: Id }

declare module '@/platform/storage' {
  interface StoredValues {
    /** The user has closed the area's introduction. */
    isNoFirstLeilan: boolean
    /** The user has accepted the notice about publishing. */
    isNoFirstLeilanCreatePro: boolean
  }
}

declare module '@/platform/events' {
  interface AppEvents { 'leilan-index-back-show': void }
}

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/leilan/search-page': SearchQuery
    'pages/leilan/search-list': SearchQuery & { keyword: string, currentFilter?: number }
  }
}
