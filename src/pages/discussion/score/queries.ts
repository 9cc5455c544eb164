import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/discussion/score/rating-details': { id: Id }
    /** `userId` is the id of an entry of `scoreList`, whose sheet is shown. With `from` the details page follows a filed sheet. */
    'pages/discussion/score/score-assessment': { id: Id, userId?: Id, from?: 1 }
  }
}
