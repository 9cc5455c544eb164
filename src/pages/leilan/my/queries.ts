/*
 * Adds the queries of two pages, one of them under pages/circle.
 */
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/leilan/my/my-circle': { userId: Id }
    'pages/circle/operations/personal': { circleId: Id } & { id: Id, isCertifyPersonalCenter?: 0 | 1 }
  }
}
