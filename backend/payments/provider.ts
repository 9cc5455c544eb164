/*
 * Lets a payment, settlement or refund reach its end without a real provider. An attempt can be
 * finished on its page or by a button on the desk, and both ways lead to `completeAttempt` or
 * `abandonAttempt`, so the order ends up the same. The desk keeps no state: its entries are worked
 * out from the orders, their running attempts and their refunds.
 */
import type { FastifyReply } from 'fastify'
import { PayType, type PayMethod } from '@/api/merchantBusiness'
import { OrderStatus, PayStatus } from '@/api/payOrder'
import { RefundStatus } from '@/api/refund'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { html, standInPage } from '../core/html.ts'
import type { StandInButton } from '../core/standIns.ts'
import { businessKinds } from '../merchants/businesses.ts'
import { describeOrder } from './news.ts'
import { enterpriseName, getOrder, refundsOf } from './orders.ts'
import { abandonAttempt, completeAttempt, completeSettlement, methodsOf, runningAttempt, startAttempt } from './paying.ts'
import type { Attempt, Order } from './records.ts'
import { completeRefund, failRefund } from './refunds.ts'

/** The stand-in for the party that moves the money: the page that a wallet would show, and its desk on /dev/. */

export const PAYMENT_PROVIDER = '支付机构'
/**
 * Used where no other reason is given: for a failure on the page, and for an emptied field on the
 * desk.
 */
const USUAL_ERROR = '付款账户余额不足'

/**
 * Must match the two routes in `paymentPage`, which find the attempt by this token.
 */
export const paymentPathOf = ({ token }: Attempt): string => `/h5/pay/${token}`

/**
 * A running attempt has no entry here, and that is how `draw` knows to show the form instead of an
 * outcome.
 */
const outcomes: Partial<Record<PayStatus, string>> = {
  [PayStatus.PAID]: '支付成功，请返回沃垣汇',
  [PayStatus.FAILED]: '支付失败，请返回沃垣汇重新支付',
  [PayStatus.LAPSED]: '本次支付已超时，请返回沃垣汇重新支付',
}

function paymentPage(api: Api) {
  function findAttempt(token: string) {
    // Ends what is due before the lookup, so an attempt past its time is seen as lapsed and can no
    // longer be paid.
    api.deadlines.endDue()
    return api.world.table('payAttempts').find(attempt => attempt.token === token)
  }

  function draw(reply: FastifyReply, attempt?: Attempt) {
    reply.type('text/html; charset=utf-8').header('x-frame-options', 'DENY')
    if (!attempt) return reply.code(404).send(standInPage('支付', html`<p>支付链接已失效</p>`))
    const order = getOrder(api, attempt.orderId)
    const outcome = outcomes[attempt.status]
    const action = outcome
      ? html`<p role="status">${outcome}</p>`
      : html`<p class="quiet">请在 ${formatTime(attempt.expireTime)} 之前完成支付</p>
        <form method="post"><button name="result" value="paid">确认支付</button> <button name="result" value="failed">模拟支付失败</button></form>`
    return reply.send(standInPage(businessKinds[attempt.method].name, html`<article><h3>${describeOrder(api, order)}</h3>
      <p class="quiet">收款商户：${enterpriseName(api, order.revenueEntId)}</p><p class="quiet">付款单号：${order.number}</p></article>${action}`))
  }

  api.server.get<{ Params: { token: string } }>('/h5/pay/:token', ({ params }, reply) => draw(reply, findAttempt(params.token)))
  api.server.post<{ Params: { token: string }, Body?: { result?: string } }>('/h5/pay/:token', ({ params, body }, reply) => {
    const attempt = findAttempt(params.token)
    // A repeated or late post finds the attempt no longer running, changes nothing and just shows
    // the outcome. While it runs, a `result` other than 'paid', or none, makes it fail.
    if (attempt?.status === PayStatus.RUNNING) {
      if (body?.result === 'paid') completeAttempt(api, attempt)
      else abandonAttempt(api, attempt, USUAL_ERROR)
      // This route is registered on the server itself and not through `api.answer`, so it saves
      // the change on its own.
      api.world.save()
    }
    return draw(reply, attempt)
  })
}

/** The app starts only Alipay's attempts. The others begin in the mini program, the web console or the bank, which are played here. */
function findPaymentButtons(api: Api, order: Order): StandInButton[] {
  const attempt = runningAttempt(api, order)
  if (attempt) {
    const fields = { error: { label: '失败原因', value: USUAL_ERROR } }
    return [
      { label: '支付成功', press: () => completeAttempt(api, attempt) },
      { label: '支付失败', fields, press: ({ error }) => abandonAttempt(api, attempt, error || USUAL_ERROR) },
    ]
  }
  // Relies on an order in TO_PAY having an application, whose payer is then the one who starts the
  // attempt.
  const payer = api.world.table('users').get(order.application!.payerId)!
  const toButton = (method: PayMethod) => ({ label: `发起${businessKinds[method].name}`, press: () => void startAttempt(api, payer, order, method) })
  return methodsOf(api, order).filter(method => method !== PayType.ALIPAY).map(toButton)
}

/**
 * The order's status decides first, then a running refund. A failed refund offers no button until
 * the receiving side confirms it again.
 */
function findButtons(api: Api, order: Order): StandInButton[] {
  if (order.status === OrderStatus.TO_PAY) return findPaymentButtons(api, order)
  if (order.status === OrderStatus.SETTLING) return [{ label: '完成结算', press: () => completeSettlement(api, order) }]
  const refund = refundsOf(api, order).find(({ status }) => status === RefundStatus.RUNNING)
  return refund ? [{ label: '退款成功', press: () => completeRefund(api, refund) }, { label: '退款失败', press: () => failRefund(api, refund) }] : []
}

export function paymentProvider(api: Api): void {
  paymentPage(api)
  // The desk gets a function, so each call reads the current orders. Orders that wait for nothing
  // from the provider give an empty array, which `flatMap` drops.
  api.standIns.add(PAYMENT_PROVIDER, () => api.world.table('payOrders').all().flatMap((order) => {
    const buttons = findButtons(api, order)
    const lines = [order.number, `${enterpriseName(api, order.payEntId)} → ${enterpriseName(api, order.revenueEntId)}`]
    return buttons.length ? [{ id: order.id, title: describeOrder(api, order), lines, buttons }] : []
  }))
}
