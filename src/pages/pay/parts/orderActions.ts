import type { FinanceAuth } from '@/api/finance'
import { OrderStatus, PayStatus, type ContractPayOrder } from '@/api/payOrder'
import { isSame } from '@/common/isSame'

export const orderActions = {
  refuse: { text: '拒付', type: 'info', right: 'hasPayment' },
  apply: { text: '发起付款', type: 'primary', right: 'hasPayment' },
  pay: { text: '去支付', type: 'primary', right: 'hasPayment' },
  refund: { text: '发起退款', type: 'info', right: 'hasRefund' },
  settle: { text: '确定结算', type: 'primary', right: 'hasPayment' },
} satisfies Record<string, { text: string, type: 'info' | 'primary', right: keyof FinanceAuth }>
export type OrderAction = keyof typeof orderActions

type Standing = Pick<ContractPayOrder, 'orderStatus' | 'payStatus' | 'payUserId'>

export function actionsOnCard({ orderStatus, payUserId }: Standing, userId?: number): OrderAction[] {
  if (orderStatus === OrderStatus.RAISED) return ['refuse', 'apply']
  if (orderStatus === OrderStatus.TO_PAY && isSame(payUserId, userId)) return ['pay']
  return orderStatus === OrderStatus.PAID ? ['refund', 'settle'] : []
}

/** The detail page checks no rights. So after the application for payment it offers its actions only to the payer. */
export function actionsInDetail(order: Standing, userId?: number): OrderAction[] {
  const { orderStatus, payStatus, payUserId } = order
  // After a failed or lapsed attempt the payer's to-do still leads here, so he must be able to pay again.
  const fitsPayment = (orderStatus === OrderStatus.PAID) === (payStatus === PayStatus.PAID)
  const isOffered = orderStatus === OrderStatus.RAISED || (isSame(payUserId, userId) && fitsPayment)
  return isOffered ? actionsOnCard(order, userId) : []
}
