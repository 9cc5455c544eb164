import type { Area } from '../core/area.ts'
import { approvalCalls } from './approvalCalls.ts'
import { followRights } from './approvals.ts'
import { cashierCalls } from './cashierCalls.ts'
import { contractCalls } from './contractCalls.ts'
import { orderCalls } from './orderCalls.ts'
import { lapseAttemptsOnTime } from './paying.ts'
import { paymentProvider } from './provider.ts'
import { refundCalls } from './refundCalls.ts'

export const payments: Area = [contractCalls, orderCalls, approvalCalls, cashierCalls, refundCalls, paymentProvider, lapseAttemptsOnTime, followRights]
