import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/space-set/space-set': { isChangeRecord?: 1, voteId?: Id }
  }
}
