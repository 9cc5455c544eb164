/*
 * Carries a refund from request to answer. `createRefundOrder` names the paid order and the
 * reasons, then the refund is confirmed or rejected by its own id. The page query and the two
 * detail calls read it back as a `RefundOrder`, with a separate detail path for payer and payee.
 */
import { call, type Id } from '@/common/call'
import type { ContractPayOrder, FinancePage, FinanceQuery } from './payOrder'

/**
 * `ASKED` is 0, so compare an optional status with undefined: a truthiness test would take it for
 * no status.
 */
export const RefundStatus = { ASKED: 0, REJECTED: 1, RUNNING: 2, DONE: 3, FAILED: 4 } as const
export type RefundStatus = typeof RefundStatus[keyof typeof RefundStatus]

/**
 * The `Record` type makes a new status without a name here a compile error. `awaitsAnswer` gives
 * no such warning and would return false for it.
 */
export const refundStatusNames: Record<RefundStatus, string> = {
  [RefundStatus.ASKED]: '退款待确认',
  [RefundStatus.REJECTED]: '退款方驳回',
  [RefundStatus.RUNNING]: '退款中',
  [RefundStatus.DONE]: '退款成功',
  [RefundStatus.FAILED]: '退款失败',
}

/** A failed refund is answered again, since nothing else can retry it. */
export const awaitsAnswer = (status: RefundStatus): boolean => status === RefundStatus.ASKED || status === RefundStatus.FAILED

/**
 * These names are picked from `ContractPayOrder`, so renaming one there fails to compile here.
 */
type OfOrder = 'payOrderNo' | 'orderTitle' | 'payAmount' | 'payAmountUppercase' | 'orderExpireDate' | 'orderStatus' | 'approvalStatus'
type OfContract = 'contractId' | 'contName' | 'endSignTime' | 'payEntName' | 'revenueEntName'

/** The paying side's request to get the whole amount of a paid order back. */
export interface RefundOrder extends Pick<ContractPayOrder, OfOrder | OfContract> {
  id: number
  /** A list may give the id under one of these names. */
  refundOrderId?: number
  refundId?: number
  refundNo: string
  refundTitle: string
  refundStatus: RefundStatus
  refundStatusText: string
  createTime: string
  refundApplyUserId: number
  refundApplyUserRealName: string
  refundApplyUserHeadImageUrl: string
  refundApplyTime: string
  refundApplyReasons: string
  /** The answer of the receiving side. */
  approvalUserRealName?: string
  approvalUserHeadImageUrl?: string
  approvalTime?: string
  approvalReasons?: string
  refundSerialNo?: string
  refundTime?: string
}

export const RefundTab = { ALL: 0, ASKED_BY_ME: 1, WAITING: 2, ANSWERED: 3 } as const
export type RefundTab = typeof RefundTab[keyof typeof RefundTab]

/**
 * `isPayer` tells from which side the list is read. `refundStatus` may be left out.
 */
export const findRefunds = call.post<FinanceQuery<RefundTab> & { isPayer: boolean, refundStatus?: RefundStatus }, FinancePage<RefundOrder>>(
  '/zanth-contract/app/contract/refund_order/page',
)
/**
 * `value` is a plain number, so it needs narrowing before it can serve as a `RefundStatus`.
 */
export const getRefundItems = call.get<void, { label: string, value: number }[]>('/zanth-contract/app/contract/refund_order/refundItems')
export const getRefundAsPayer = call.get<{ id: Id }, RefundOrder>('/zanth-contract/app/contract/refund_order/detailByPay/:id')
export const getRefundAsPayee = call.get<{ id: Id }, RefundOrder>('/zanth-contract/app/contract/refund_order/detailByRevenue/:id')

/**
 * No amount is sent, as a refund covers the whole order.
 */
export const createRefundOrder = call.postOnce<{ payOrderNo: string, refundNo?: string, refundApplyReasons: string }>(
  '/zanth-contract/app/contract/refund_order/createRefundOrder',
)
export const confirmRefundOrder = call.postOnce<{ id: Id }>('/zanth-contract/app/contract/refund_order/confirmRefundOrder/:id')
/** Despite its name, `approvalUserId` is the applicant's id. */
export const rejectRefundOrder = call.postOnce<{ id: Id, approvalReasons: string, approvalUserId?: Id }>(
  '/zanth-contract/app/contract/refund_order/rejectRefundOrder',
)
