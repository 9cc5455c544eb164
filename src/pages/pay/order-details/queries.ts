import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/pay/order-details/order-details': { id: Id, type: number }
  }
}
