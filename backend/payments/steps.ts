import { OrderStatus } from '@/api/payOrder'
import { FinanceRight, ToolCode } from '@/api/tool'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { holds, mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import type { Order } from './records.ts'

const { RAISED, IN_APPROVAL, TO_PAY, PAID, SETTLING, SETTLED, REFUND_ASKED, REFUNDING, REFUNDED, REFUSED } = OrderStatus
const { PAYMENT, EXAMINE, REFUND } = FinanceRight

export const orderStatusNames: Record<OrderStatus, string> = {
  [RAISED]: '待付款',
  [IN_APPROVAL]: '审批中',
  [TO_PAY]: '待支付',
  [PAID]: '待结算',
  [SETTLING]: '结算中',
  [SETTLED]: '已结算',
  [REFUND_ASKED]: '退款待确认',
  [REFUNDING]: '退款中',
  [REFUNDED]: '已退款',
  [REFUSED]: '已拒付',
}

export type Side = 'payEntId' | 'revenueEntId'

/** What people do with an order: in which of its states, on which side, and with which right there. */
const steps = {
  refuse: { name: '拒付', from: [RAISED], side: 'payEntId', right: PAYMENT },
  apply: { name: '发起付款', from: [RAISED], side: 'payEntId', right: PAYMENT },
  decide: { name: '审批', from: [IN_APPROVAL], side: 'payEntId', right: EXAMINE },
  pay: { name: '支付', from: [TO_PAY], side: 'payEntId', right: PAYMENT },
  settle: { name: '结算', from: [PAID], side: 'payEntId', right: PAYMENT },
  askRefund: { name: '发起退款', from: [PAID], side: 'payEntId', right: REFUND },
  answerRefund: { name: '处理退款', from: [REFUND_ASKED, REFUNDING], side: 'revenueEntId', right: REFUND },
} satisfies Record<string, { name: string, from: OrderStatus[], side: Side, right: FinanceRight }>

export const hasRight = (api: Api, userId: number, entId: number, right: FinanceRight): boolean =>
  holds(api, userId, entId, ToolCode.ENTERPRISE_FINANCE_MGMT, right)

/** Without a right it asks only for the finance tool. */
export const mustHaveRight = (api: Api, user: User, entId: number, right?: FinanceRight): void =>
  mustHold(api, user, entId, ToolCode.ENTERPRISE_FINANCE_MGMT, right)

/** Every step begins with this, so nothing is paid before its approval, paid twice or refunded twice. */
export function mustBeAble(api: Api, user: User, order: Order, step: keyof typeof steps): void {
  const { name, from, side, right } = steps[step]
  mustHaveRight(api, user, order[side], right)
  if (!from.some(status => status === order.status)) throw new Refusal(`付款单${orderStatusNames[order.status]}，无法${name}`)
}
