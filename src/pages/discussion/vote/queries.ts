import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/discussion/vote/voting-details': { id: Id, voteId?: Id }
  }
}
