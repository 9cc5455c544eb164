import { getPaymentAttempts, getPaymentInfo, startPayment } from '@/api/cashier'
import { PayType } from '@/api/merchantBusiness'
import { FinanceRight } from '@/api/tool'
import { formatIfSet, formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { toAddress } from '../platform/files.ts'
import { attemptsOf, enterpriseName, getOrder, getOrderByNumber, toYuan } from './orders.ts'
import { ATTEMPT_LIFE, industryOf, methodsOf, mustBePayer, startAttempt } from './paying.ts'
import { paymentPathOf } from './provider.ts'
import { hasRight, mustHaveRight } from './steps.ts'

export function cashierCalls(api: Api): void {
  api.answer(getPaymentInfo, { id: read.id }, (user, { id }) => {
    const order = getOrder(api, id)
    mustBePayer(api, user, order)
    return {
      transAmt: toYuan(order.fen).toFixed(2),
      orderId: order.number,
      payeeUserName: enterpriseName(api, order.revenueEntId),
      payeeUser: order.revenueEntId,
      industryId: industryOf(api, order),
      goodsDesc: order.title,
      orderType: 'CONTRACT_PAY_ORDER',
      expireTime: formatTime(Date.now() + ATTEMPT_LIFE),
      payMethods: methodsOf(api, order),
    }
  })

  // The other parameters name payer and payee. They are not read: the token and the order tell both.
  const method = read.oneOf([PayType.WECHAT, PayType.ALIPAY, PayType.E_BANK, PayType.LARGE])
  api.answer(startPayment, { orderId: read.words(40), transType: method }, (user, { orderId, transType }, request) => {
    const attempt = startAttempt(api, user, getOrderByNumber(api, orderId), transType)
    return { info: toAddress(request, paymentPathOf(attempt)) }
  })

  api.answer(getPaymentAttempts, { payOrderNo: read.words(40) }, (user, { payOrderNo }) => {
    const order = getOrderByNumber(api, payOrderNo)
    if (!hasRight(api, user.id, order.revenueEntId, FinanceRight.RECEIPT)) mustHaveRight(api, user, order.payEntId, FinanceRight.PAYMENT)
    return attemptsOf(api, order).reverse().map(({ number, status, method, error, paidTime }) =>
      ({ seqId: number, payStatus: status, transType: method, payErrorMsg: error, paySuccessTime: formatIfSet(paidTime) }))
  })
}
