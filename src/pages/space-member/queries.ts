/*
 * Types the query of the member page; only `roleKey` may be left out.
 */
import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/space-member/space-member': { spaceId: Id, spaceType: SpaceType, opeId: Id, roleKey?: string }
  }
}
