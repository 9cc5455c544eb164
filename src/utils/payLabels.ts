/*
 * Turns the codes of orders, payments, approvals and refunds into Chinese texts, tones and icons.
 * Tables keyed by code hold a `Label` or, with an icon, a `Stamp`, and `toneClasses` gives the CSS
 * class for a tone. An order is described in two layers: its stamp tells whether it is paid, and
 * `orderLabels` adds how the money has moved on since.
 */
import { PayType } from '@/api/merchantBusiness'
import { ApprovalStatus, isSentAgain, OrderStatus, PayMode, PayStatus, type ContractPayOrder } from '@/api/payOrder'
import { RefundStatus } from '@/api/refund'
import type { Tone } from '@/common/tone'

/** How the pages word and colour the codes of payments. A code that a table lacks shows as nothing. */

export const toneClasses: Record<Tone, string> = {
  plain: 'text-sub',
  brand: 'text-brand-deep',
  success: 'text-success-deep',
  warning: 'text-warning-deep',
  danger: 'text-danger-deep',
}

export interface Label { text: string, tone: Tone }
export interface Stamp extends Label { icon: string }
/**
 * `Partial` makes a lookup possibly `undefined`, so the type checker holds callers to handling an
 * unknown code.
 */
type ByCode<Value> = Partial<Record<number, Value>>

/**
 * `satisfies` checks each entry against `Stamp` but keeps the exact keys, so a misspelt stamp name
 * in the tables below fails to compile.
 */
export const stamps = {
  unpaid: { text: '待付款', tone: 'warning', icon: 'ph-clock-bold' },
  overdue: { text: '已逾期', tone: 'danger', icon: 'ph-warning-circle-bold' },
  paid: { text: '已付款', tone: 'success', icon: 'ph-check-circle-bold' },
  void: { text: '已作废', tone: 'plain', icon: 'ph-arrow-u-up-left-bold' },
  refused: { text: '已拒付', tone: 'danger', icon: 'ph-prohibit-bold' },
  inApproval: { text: '审批中', tone: 'warning', icon: 'ph-clock-bold' },
  approved: { text: '已通过', tone: 'success', icon: 'ph-check-circle-bold' },
  rejected: { text: '已驳回', tone: 'danger', icon: 'ph-x-circle-bold' },
} satisfies Record<string, Stamp>

/**
 * An order keeps the paid stamp until its refund is complete. In REFUNDING it shows 已付款 as the
 * stamp and 退款中 as the label; only REFUNDED turns the stamp to 已作废.
 */
export const orderStatusIcons: ByCode<Stamp> = {
  [OrderStatus.RAISED]: stamps.unpaid,
  [OrderStatus.IN_APPROVAL]: stamps.unpaid,
  [OrderStatus.TO_PAY]: stamps.unpaid,
  [OrderStatus.PAID]: stamps.paid,
  [OrderStatus.SETTLING]: stamps.paid,
  [OrderStatus.SETTLED]: stamps.paid,
  [OrderStatus.REFUND_ASKED]: stamps.paid,
  [OrderStatus.REFUNDING]: stamps.paid,
  [OrderStatus.REFUNDED]: stamps.void,
  [OrderStatus.REFUSED]: stamps.refused,
}

/** What has become of the money after the payment. Before that, the stamp says everything. */
const orderLabels: ByCode<Label> = {
  [OrderStatus.PAID]: { text: '待结算', tone: 'warning' },
  [OrderStatus.SETTLING]: { text: '结算中', tone: 'warning' },
  [OrderStatus.SETTLED]: { text: '已结算', tone: 'success' },
  [OrderStatus.REFUND_ASKED]: { text: '退款中', tone: 'warning' },
  [OrderStatus.REFUNDING]: { text: '退款中', tone: 'warning' },
  [OrderStatus.REFUNDED]: { text: '退款成功', tone: 'success' },
}
/**
 * The `!` only quiets the compiler. A missing status finds no entry and ends as an empty string.
 */
export const orderStatusLabel = (status?: number): string => orderLabels[status!]?.text ?? ''
/**
 * SETTLED gives 'text-success-deep', while TO_PAY has no label and so gets no class.
 */
export const orderStatusClass = (status: number): string => orderLabels[status] ? toneClasses[orderLabels[status].tone] : ''

export const payLabels: ByCode<Label> = {
  [PayStatus.UNPAID]: { text: '未支付', tone: 'danger' },
  [PayStatus.RUNNING]: { text: '支付中', tone: 'warning' },
  [PayStatus.PAID]: { text: '支付成功', tone: 'success' },
  [PayStatus.FAILED]: { text: '支付失败', tone: 'danger' },
  [PayStatus.LAPSED]: { text: '超时', tone: 'plain' },
}
export const payStatusLabel = (status?: number): string => payLabels[status!]?.text ?? ''

const methodNames: Partial<Record<string, string>> = {
  [PayType.WECHAT]: '微信支付',
  [PayType.ALIPAY]: '支付宝支付',
  [PayType.E_BANK]: '企业网银',
  [PayType.LARGE]: '大额支付',
}
export const payMethodLabel = (method = ''): string => methodNames[method] ?? ''
/**
 * The code may come as a number or as a string, hence the conversion. Anything but SETTLE_AT_ONCE
 * reads 先付后清, a missing mode included.
 */
export const payModeLabel = (mode?: number | string): string => Number(mode) === PayMode.SETTLE_AT_ONCE ? '先付先清' : '先付后清'

export const approvalLabels: ByCode<Label> = {
  [ApprovalStatus.WAITING]: { text: '待审批', tone: 'plain' },
  [ApprovalStatus.RUNNING]: { text: '审批中', tone: 'warning' },
  [ApprovalStatus.APPROVED]: { text: '审批通过', tone: 'success' },
  [ApprovalStatus.REJECTED]: { text: '审批驳回', tone: 'danger' },
  [ApprovalStatus.REFUSED]: { text: '已拒付', tone: 'danger' },
}
/**
 * The check for a repeated request comes first because its label replaces that of the status.
 * `approvalStamps` goes by the status alone, so label and stamp of such an order can differ in
 * wording.
 */
export const approvalLabelOf = (order: ContractPayOrder): Label | undefined =>
  isSentAgain(order) ? { text: '驳回后重新发起', tone: 'warning' } : approvalLabels[order.approvalStatus]
/**
 * WAITING and RUNNING share a stamp here, though `approvalLabels` tells them apart.
 */
export const approvalStamps: ByCode<Stamp> = {
  [ApprovalStatus.WAITING]: stamps.inApproval,
  [ApprovalStatus.RUNNING]: stamps.inApproval,
  [ApprovalStatus.APPROVED]: stamps.approved,
  [ApprovalStatus.REJECTED]: stamps.rejected,
  [ApprovalStatus.REFUSED]: stamps.refused,
}

/**
 * Keyed by the state of the refund, not of the order: ASKED reads 待确认 here, while an order in
 * REFUND_ASKED reads 退款中.
 */
export const refundLabels: ByCode<Label> = {
  [RefundStatus.ASKED]: { text: '待确认', tone: 'warning' },
  [RefundStatus.REJECTED]: { text: '已驳回', tone: 'danger' },
  [RefundStatus.RUNNING]: { text: '退款中', tone: 'warning' },
  [RefundStatus.DONE]: { text: '退款成功', tone: 'success' },
  [RefundStatus.FAILED]: { text: '退款失败', tone: 'danger' },
}
