import type { PayMethod } from '@/api/merchantBusiness'
import type { ApprovalStatus, OrderStatus, PayMode, PayStatus } from '@/api/payOrder'
import type { RefundStatus } from '@/api/refund'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    payOrders: Order
    payApprovals: Approval
    payAttempts: Attempt
    refunds: Refund
  }
}

declare module '../core/deadlines.ts' {
  interface DeadlineKinds { payAttempt: true }
}

/** Who did something, when, and for what reason. */
export interface Deed { userId: number, time: number, reason: string }

export interface Order extends Row {
  number: string
  contractId: number
  title: string
  /** The amount in whole fen. */
  fen: number
  payMode: PayMode
  dueDate: string
  remark: string
  stage?: { id: number, name: string }
  /** The two enterprises, by their nodes. They stay as they were if an amendment changes the paying party. */
  payEntId: number
  revenueEntId: number
  raiserId: number
  createTime: number
  status: OrderStatus
  /** The latest application for payment. It has no `approvalId` if it named no approvers. */
  application?: { userId: number, time: number, payerId: number, approvalId?: number }
  /** Why the order was last rejected or refused. */
  stop?: Deed
  /** Since when the payer may pay. */
  releaseTime?: number
  settleTime?: number
}

export interface Step { userId: number, status: ApprovalStatus, comments?: string, time?: number }

/** One submission of an order to a chain of approvers. Its id is the `businessGroup` of their to-dos. */
export interface Approval extends Row { number: string, orderId: number, applicantId: number, createTime: number, steps: Step[] }

/** One attempt to pay at the provider. `token` is the unguessable part of the address of its page there. */
export interface Attempt extends Row {
  number: string
  orderId: number
  method: PayMethod
  status: PayStatus
  token: string
  expireTime: number
  paidTime?: number
  error?: string
}

export interface Refund extends Row {
  number: string
  orderId: number
  status: RefundStatus
  request: Deed
  answer?: Deed
  serialNo?: string
  doneTime?: number
}
