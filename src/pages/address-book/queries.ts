import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/address-book/ent-details': { spaceId: Id, spaceType: SpaceType, opeId: Id }
    'pages/address-book/org-details': { spaceId: Id, spaceType: SpaceType, opeId: Id }
    'pages/address-book/friend-list': { type?: 'private' }
  }
}
