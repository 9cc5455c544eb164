import { randomUUID } from 'node:crypto'
import { PayType, type PayMethod } from '@/api/merchantBusiness'
import { OrderStatus, PayMode, PayStatus } from '@/api/payOrder'
import { DAY, MINUTE } from '@/common/date'
import { getContract } from '../contracts/contracts.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { payMethodsOf } from '../merchants/businesses.ts'
import { findSubmitted } from '../merchants/merchants.ts'
import { settleMatter } from '../notices/notices.ts'
import type { User } from '../users/records.ts'
import { returnIfStranded } from './approvals.ts'
import { describeOrder, payeesOf, tell } from './news.ts'
import { attemptsOf, getOrder, nextNumber } from './orders.ts'
import type { Attempt, Order } from './records.ts'
import { mustBeAble } from './steps.ts'

/** The money's way: from the payer into the provider's reserve, and from there to the payee. */

export const ATTEMPT_LIFE = 30 * MINUTE
/** A transfer between banks can take days. */
const TRANSFER_LIFE = 3 * DAY

export const industryOf = (api: Api, order: Order): number => getContract(api, order.contractId).industryId!
export const methodsOf = (api: Api, order: Order): PayMethod[] => payMethodsOf(api, order.revenueEntId, industryOf(api, order))
export const runningAttempt = (api: Api, order: Order): Attempt | undefined => attemptsOf(api, order).find(({ status }) => status === PayStatus.RUNNING)

export function mustBePayer(api: Api, user: User, order: Order): void {
  mustBeAble(api, user, order, 'pay')
  if (order.application!.payerId !== user.id) throw new Refusal('仅指定的付款人可以支付')
}

function closeAttempt(api: Api, attempt: Attempt, status: PayStatus) {
  if (attempt.status !== PayStatus.RUNNING) throw new Refusal('本次支付已结束')
  attempt.status = status
  api.deadlines.clear('payAttempt', attempt.id)
}

function tellAccount(api: Api, order: Order, payerId: number) {
  const { cardName, cardNo } = findSubmitted(api, order.revenueEntId, industryOf(api, order))!.details
  const outcome = `待付款，请转账至：${cardName}，账号 ${cardNo}，附言 ${order.number}`
  tell(api, order, 'YHDEFK', { side: 'payEntId', userIds: [payerId], title: '银行大额付款', outcome })
}

/** An attempt that still runs is closed first, so that two can never both succeed. */
export function startAttempt(api: Api, user: User, order: Order, method: PayMethod): Attempt {
  mustBePayer(api, user, order)
  if (!methodsOf(api, order).includes(method)) throw new Refusal('收款方未开通该支付方式')
  const former = runningAttempt(api, order)
  if (former) closeAttempt(api, former, PayStatus.LAPSED)

  const expireTime = Date.now() + (method === PayType.LARGE ? TRANSFER_LIFE : ATTEMPT_LIFE)
  const number = nextNumber(api, 'payAttempts', 'ZF')
  const attempt = api.world.table('payAttempts').add({ number, orderId: order.id, method, status: PayStatus.RUNNING, token: randomUUID(), expireTime })
  api.deadlines.set('payAttempt', attempt.id, expireTime)
  if (method === PayType.LARGE) tellAccount(api, order, user.id)
  return attempt
}

/** Without an error the attempt has lapsed. Either way its order can be paid again. */
export function abandonAttempt(api: Api, attempt: Attempt, error?: string): void {
  closeAttempt(api, attempt, error ? PayStatus.FAILED : PayStatus.LAPSED)
  attempt.error = error
  returnIfStranded(api, getOrder(api, attempt.orderId))
}

export function completeAttempt(api: Api, attempt: Attempt): void {
  closeAttempt(api, attempt, PayStatus.PAID)
  attempt.paidTime = Date.now()
  const order = getOrder(api, attempt.orderId)
  const { userId, payerId } = order.application!
  order.status = OrderStatus.PAID
  settleMatter(api, order.id)
  tell(api, order, 'QYFKWC', { side: 'payEntId', userIds: [payerId, userId], title: '付款完成', outcome: '已支付成功' })
  if (order.payMode === PayMode.SETTLE_AT_ONCE) return completeSettlement(api, order)
  tell(api, order, 'HTFKYS', { side: 'revenueEntId', userIds: payeesOf(api, order), title: '对方已付款', outcome: '已付款，付款方确定结算后到账' })
}

export function settleOrder(api: Api, user: User, order: Order): void {
  mustBeAble(api, user, order, 'settle')
  order.status = OrderStatus.SETTLING
}

export function completeSettlement(api: Api, order: Order): void {
  order.status = OrderStatus.SETTLED
  order.settleTime = Date.now()
  tell(api, order, 'HTFKYS', { side: 'revenueEntId', userIds: payeesOf(api, order), title: '款项已到账', outcome: '已结算至贵司账户' })
}

export function lapseAttemptsOnTime(api: Api): void {
  const getAttempt = (id: number) => api.world.table('payAttempts').get(id)!
  api.deadlines.on('payAttempt', {
    describe: id => `支付：${describeOrder(api, getOrder(api, getAttempt(id).orderId))}`,
    end: id => abandonAttempt(api, getAttempt(id)),
  })
}
