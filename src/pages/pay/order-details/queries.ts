import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** `type` is an `OrderViewType`. `spaceId` names the user's enterprise where that need not be the current space. */
    'pages/pay/order-details/order-details': { id: Id, type: number, isWeInitiated?: 0 | 1, spaceId?: Id }
  }
}
