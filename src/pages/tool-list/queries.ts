/*
 * Types the tool list's query; `industryId` is optional because projects send none.
 */
import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/tool-list/tool-list': { spaceId: Id, spaceType: SpaceType, opeId: Id, industryId?: Id }
  }
}
