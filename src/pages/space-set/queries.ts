import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/space-set/space-basic-set': { spaceId?: Id }
    /** With `recordId` the page shows that past change. */
    'pages/space-set/space-set': { recordId?: Id, isChangeRecord?: 1, voteId?: Id }
  }
}
