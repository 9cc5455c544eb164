import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/voting-details/voting-details': { voteId: Id }
  }
}
