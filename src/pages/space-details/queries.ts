/*
 * Adds the space detail pages to the shared `Queries` type, keyed by page path, so that the query
 * passed for a path can be checked by the compiler. It has no effect at run time.
 */
import type { SpaceType } from '@/api/space'
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  // A flag typed as the literal 1 is either sent as 1 or left out, not sent as 0. `isAdmin`
  // differs by page: a number for the targets, a boolean for the channels.
  interface Queries {
    'pages/space-details/space-details': { isBackIndex?: 1, isFrom?: 0 }
    'pages/space-details/structure-details': { spaceId: Id, spaceType: SpaceType, opeId: Id }
    'pages/space-details/communication-channel': { spaceId?: Id, spaceType: SpaceType, opeId: Id, type: number }
    'pages/space-details/org-space-info-edit': { spaceId: Id }
    'pages/space-details/org-target': { spaceId: Id, spaceType: SpaceType, opeId: Id, isAdmin: number }
    'pages/space-details/space-channel': { spaceId?: Id, spaceType: SpaceType, opeId: Id, type: number, rootOpeId?: Id, isChannel?: 1, isAdmin?: boolean }
    'pages/space-details/space-info': { spaceId: Id, spaceType: SpaceType, opeId: Id, isFrom?: 'qrcode' }
    'pages/space-details/space-rule': { spaceId: Id, spaceType: SpaceType, opeId: Id, type?: number, roleKey?: string, from?: 'qrcode' }
    'pages/space-details/spaceRuleDetail': { spaceId: Id, spaceType: SpaceType, opeId: Id, isFormQrcode?: 1 }
  }
}
