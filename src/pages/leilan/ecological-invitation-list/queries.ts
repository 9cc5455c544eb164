/*
 * Adds the invitation detail's query, where only spaceId is required.
 */
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/leilan/ecological-invitation-list/ecological-invitation-detail': { spaceId: Id, opeId?: Id, inviteId?: Id }
  }
}
