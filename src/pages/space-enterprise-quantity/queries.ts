/*
 * Types the query of the enterprise quantity page, which needs no `opeId`.
 */
import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/space-enterprise-quantity/space-enterprise-quantity': { spaceId: Id, spaceType: SpaceType }
  }
}
