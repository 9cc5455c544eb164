/*
 * Types the query of the shared governance page; all four fields are required, and `isAdmin` is a
 * number, not a boolean.
 */
import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/space-details/components/pro/shared-governance/shared-governance': { spaceId: Id, spaceType: SpaceType, opeId: Id, isAdmin: number }
  }
}
