import type { Area } from '../core/area.ts'
import { approvalCalls } from './approvalCalls.ts'
import { followRights } from './approvals.ts'
import { cashierCalls } from './cashierCalls.ts'
import { contractCalls } from './contractCalls.ts'
import { orderCalls } from './orderCalls.ts'
import { lapseAttemptsOnTime } from './paying.ts'
import { paymentProvider } from './provider.ts'
import { refundCalls } from './refundCalls.ts'
import { seedPayments } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { payments: ReturnType<typeof seedPayments> }
}

export const payments: Area = {
  starts: [contractCalls, orderCalls, approvalCalls, cashierCalls, refundCalls, paymentProvider, lapseAttemptsOnTime, followRights],
  seed: (api, demo) => { demo.payments = seedPayments(api, demo) },
}
