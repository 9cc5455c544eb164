import { call, type Id, type Paging } from '@/common/call'
import type { PayMethod } from './merchantBusiness'

export const OrderStatus = {
  RAISED: 0,
  IN_APPROVAL: 1,
  TO_PAY: 2,
  PAID: 3,
  SETTLING: 4,
  SETTLED: 5,
  REFUND_ASKED: 6,
  REFUNDING: 7,
  REFUNDED: 8,
  REFUSED: 9,
} as const
export type OrderStatus = typeof OrderStatus[keyof typeof OrderStatus]

/** The state of one attempt to pay. An order has that of its latest attempt. */
export const PayStatus = { UNPAID: 0, RUNNING: 1, PAID: 2, FAILED: 3, LAPSED: 4 } as const
export type PayStatus = typeof PayStatus[keyof typeof PayStatus]

/** The state of an approval, and of each step in it. A rejected order can be sent again; a refused one is void. */
export const ApprovalStatus = { NONE: -1, WAITING: 0, RUNNING: 1, APPROVED: 2, REJECTED: 3, REFUSED: 4 } as const
export type ApprovalStatus = typeof ApprovalStatus[keyof typeof ApprovalStatus]

/** Whether the provider passes the money on at once, or keeps it until the paying side settles. */
export const PayMode = { SETTLE_AT_ONCE: 1, SETTLE_LATER: 2 } as const
export type PayMode = typeof PayMode[keyof typeof PayMode]

export interface OrderApprover { userId: number, realName: string, nickName: string, headImageUrl: string, status: ApprovalStatus }

/** A request for money under a contract. The receiving side calls the same record a revenue order. Amounts are in yuan. */
export interface ContractPayOrder {
  id: number
  payOrderNo: string
  orderTitle: string
  payAmount: number
  payAmountUppercase: string
  payMode: PayMode
  remark: string
  stageId?: Id
  stageName?: string
  /** The last day for paying. An overdue order, marked by `isExpire`, can still be paid. */
  orderExpireDate: string
  isExpire: boolean
  createTime: string
  orderStatus: OrderStatus
  /** The order's state in a contract's list, and its approval's state in the finance lists. */
  orderStatusText: string

  contractId: number
  contName: string
  contNo: string
  endSignTime: string

  payEntName: string
  revenueEntId: number
  revenueEntName: string
  /** The payer is named when the payment is applied for. */
  payUserId?: number
  payUserRealName?: string
  payUserHeadImageUrl?: string
  /** Who raised the order. */
  revenueUserRealName: string
  revenueUserHeadImageUrl: string

  /** How the last approval of the order has ended or stands. REJECTED without an `approvalNo` means that it was refused outside any approval. */
  approvalStatus: ApprovalStatus
  approvalNo?: string
  approvalTitle?: string
  approvalApplyUserRealName?: string
  approvalApplyUserHeadImageUrl?: string
  approvalApplyTime?: string
  approvers?: OrderApprover[]
  currentApproverId?: number
  rejectedUserRealName?: string
  rejectedUserHeadImageUrl?: string
  rejectedTime?: string
  rejectedReasons?: string

  /** How long the order has been waiting for its payer, in words. */
  waitingTime?: string
  payStatus: PayStatus
  payMethod?: PayMethod
  /** When the running attempt lapses. */
  payExpireTime?: string
  paidTime?: string
  settlementStatus?: OrderStatus
  settlementTime?: string
  refundNo?: string
}

/** An order that its approvers have rejected can be sent again without approval. The rejection stays its last approval. */
export const isSentAgain = ({ approvalStatus, orderStatus }: Pick<ContractPayOrder, 'approvalStatus' | 'orderStatus'>): boolean =>
  approvalStatus === ApprovalStatus.REJECTED && orderStatus !== OrderStatus.RAISED && orderStatus !== OrderStatus.REFUSED

export interface ContractAmounts { allAmount: number, contractPaidAmount: number, contractNotPaidAmount: number }

export interface PayOrderDetail extends ContractPayOrder, ContractAmounts {
  refundOrder?: { id: number }
  partyaEntName?: string
  partybEntName?: string
  partyaUserHeadImageUrl?: string
  partybUserHeadImageUrl?: string
}

/** What every finance list asks with. The meaning of `queryType` is each list's own. */
export interface FinanceQuery<Tab extends number> extends Paging { entId: number, spaceId: number, queryType: Tab, search?: string }
export interface FinancePage<Row> { data?: Row[], totalCount?: number, total?: number }

export const PayOrderTab = { ALL: 0, UNPAID: 1, PAID: 2, REFUSED: 3, VOID: 4 } as const
export type PayOrderTab = typeof PayOrderTab[keyof typeof PayOrderTab]

export const findPayOrders = call.post<FinanceQuery<PayOrderTab> & { payUserId?: Id }, FinancePage<ContractPayOrder>>(
  '/zanth-contract/app/contract/pay_order/payOrderPage',
)
export const getPayOrder = call.get<{ id: Id }, PayOrderDetail>('/zanth-contract/app/contract/pay_order/payOrderDetail/:id')
export const refusePayOrder = call.postOnce<{ id: Id, rejectedPayReasons: string }>('/zanth-contract/app/contract/pay_order/rejectedPay')
export const settlePayOrder = call.postOnce<{ payOrderNo: string }>('/zanth-contract/app/contract/pay_order/settlement/:payOrderNo')

export const RevenueTab = { ALL: 0, RAISED_BY_ME: 1 } as const
export type RevenueTab = typeof RevenueTab[keyof typeof RevenueTab]
export const Collection = { OUTSTANDING: 1, RECEIVED: 2 } as const
export type Collection = typeof Collection[keyof typeof Collection]

export const findRevenueOrders = call.post<FinanceQuery<RevenueTab> & { payStatus: Collection | null }, FinancePage<ContractPayOrder>>(
  '/zanth-contract/app/contract/pay_order/revenueOrderPage',
)
export const getRevenueOrder = call.get<{ id: Id }, PayOrderDetail>('/zanth-contract/app/contract/pay_order/revenueOrderDetail/:id')
