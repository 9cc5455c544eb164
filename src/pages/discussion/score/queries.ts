import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/discussion/score/rating-details': { id: Id }
  }
}
