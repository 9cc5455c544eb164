/*
 * Moves a refund and its order together through their states. A request takes the order from PAID
 * to REFUND_ASKED; a rejection returns it to PAID, and a consent makes it REFUNDING while the
 * refund runs. The provider's result then ends in `completeRefund` or `failRefund`, which check
 * neither user nor state and expect a running refund.
 */
import { BusinessStatus } from '@/api/notice'
import { OrderStatus } from '@/api/payOrder'
import { awaitsAnswer, RefundStatus } from '@/api/refund'
import { FinanceRight } from '@/api/tool'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { settleMatter } from '../notices/notices.ts'
import type { User } from '../users/records.ts'
import { askToAct, staffOf, tell } from './news.ts'
import { getOrder, nextNumber } from './orders.ts'
import type { Order, Refund } from './records.ts'
import { mustBeAble } from './steps.ts'

/**
 * Checks no rights, so callers have to do that themselves.
 */
export function getRefund({ world }: Api, id: number): Refund {
  const refund = world.table('refunds').get(id)
  if (!refund) throw new Refusal('退款单不存在')
  return refund
}

const toPayee = (api: Api, order: Order, refund: Refund) =>
  ({ side: 'revenueEntId' as const, userIds: staffOf(api, order.revenueEntId, FinanceRight.REFUND), refundId: refund.id })
/** A refund's notice opens the receiving side's view, so the applicant gets one about the order. */
const toApplicant = ({ request }: Refund) => ({ side: 'payEntId' as const, userIds: [request.userId] })

/** A request after a rejection is a refund of its own. */
export function askRefund(api: Api, user: User, order: Order, reason: string): Refund {
  // Requires PAID, and the status set below leaves it, so an order cannot have two open requests
  // at once.
  mustBeAble(api, user, order, 'askRefund')
  const request = { userId: user.id, time: Date.now(), reason }
  const refund = api.world.table('refunds').add({ number: nextNumber(api, 'refunds', 'TK'), orderId: order.id, status: RefundStatus.ASKED, request })
  order.status = OrderStatus.REFUND_ASKED
  askToAct(api, order, 'PAYTK', refund.id, { ...toPayee(api, order, refund), title: '退款申请', outcome: `被申请退款：${reason}` })
  return refund
}

function recordAnswer(api: Api, user: User, refund: Refund, answer: BusinessStatus, reason = ''): Order {
  const order = getOrder(api, refund.orderId)
  mustBeAble(api, user, order, 'answerRefund')
  // The order's state alone is not enough: after a rejection and a new request it fits again,
  // while the old refund must stay closed. A running refund is refused here too.
  if (!awaitsAnswer(refund.status)) throw new Refusal('该退款申请已处理')
  refund.answer = { userId: user.id, time: Date.now(), reason }
  // The to-do was filed under the refund's id, so this closes it for all the staff who were asked.
  settleMatter(api, refund.id, { answer })
  return order
}

export function rejectRefund(api: Api, user: User, refund: Refund, reason: string): void {
  const order = recordAnswer(api, user, refund, BusinessStatus.REFUSED, reason)
  refund.status = RefundStatus.REJECTED
  order.status = OrderStatus.PAID
  tell(api, order, 'PSOPX', { ...toApplicant(refund), title: '退款申请被驳回', outcome: `的退款申请被驳回：${reason}` })
}

export function confirmRefund(api: Api, user: User, refund: Refund): void {
  const order = recordAnswer(api, user, refund, BusinessStatus.AGREED)
  refund.status = RefundStatus.RUNNING
  // Takes the last four digits of a new id: 12345 adds '2345', and 87 adds just '87'. A retry
  // after a failure gets a new serial number.
  refund.serialNo = `${refund.number}${String(api.world.takeId()).slice(-4)}`
  order.status = OrderStatus.REFUNDING
}

export function completeRefund(api: Api, refund: Refund): void {
  const order = getOrder(api, refund.orderId)
  refund.status = RefundStatus.DONE
  refund.doneTime = Date.now()
  order.status = OrderStatus.REFUNDED
  const news = { title: '退款成功', outcome: '已原路退回付款方' }
  tell(api, order, 'PSOPX', { ...toApplicant(refund), ...news })
  tell(api, order, 'PSOPC', { ...toPayee(api, order, refund), ...news })
}

export function failRefund(api: Api, refund: Refund): void {
  const order = getOrder(api, refund.orderId)
  // The order stays REFUNDING, a state in which `answerRefund` is still allowed, so the receiving
  // side can confirm again. It gets a notice but no new to-do.
  refund.status = RefundStatus.FAILED
  tell(api, order, 'PSOPX', { ...toApplicant(refund), title: '退款失败', outcome: '退款失败，等待收款方重新处理' })
  tell(api, order, 'PSOPC', { ...toPayee(api, order, refund), title: '退款失败', outcome: '退款失败，请在退款单列表中重新处理' })
}
