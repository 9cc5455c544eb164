/*
 * Types the query of the page of joined industries; `industryIdSet` is a string, so a list must be
 * serialised first.
 */
import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/space-Joined-industy/space-Joined-industy': { spaceId: Id, spaceType: SpaceType, opeId: Id, industryIdSet?: string }
  }
}
