/*
 * Adds the queries of the payment pages to the `Queries` interface by declaration merging. The
 * import makes the file a module, so `declare module` extends the existing one.
 */
import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/pay/payment-slip/payment-slip': { contName?: string }
    'pages/pay/payment-application/payment-application': { id: Id, spaceId?: Id }
    'pages/pay/approval-record/approval-record': { id: Id, payOrderNo: string, spaceId?: Id }
    /** `id` is the order's `payOrderNo`. */
    'pages/pay/pay-record/pay-record': { id: string }
    'pages/pay/cashier': { id: Id, payUserId?: Id }
  }
}
