/*
 * Connects the client's refund calls to the rules in `refunds.ts`. Input is read first; the list
 * and detail calls then check the refund right at the enterprise on the side being viewed, while
 * asking and answering leave their checks to the functions they call. Stored refunds leave through
 * `toRefundOrder`, which joins each with the shared view of its order.
 */
import { confirmRefundOrder, createRefundOrder, findRefunds, getRefundAsPayee, getRefundAsPayer, getRefundItems, rejectRefundOrder } from '@/api/refund'
import { awaitsAnswer, RefundStatus, refundStatusNames, RefundTab, type RefundOrder } from '@/api/refund'
import { FinanceRight } from '@/api/tool'
import { formatIfSet, formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { listReaders, searchOrders, toPage } from './lists.ts'
import { getOrder, getOrderByNumber, refundsOf } from './orders.ts'
import type { Refund } from './records.ts'
import { askRefund, confirmRefund, getRefund, rejectRefund } from './refunds.ts'
import { mustHaveRight } from './steps.ts'
import { toPerson, toSharedOrder } from './toPayOrder.ts'

/**
 * WAITING and ANSWERED are exact opposites, so a refund is under one of them. One that failed
 * awaits an answer again and so returns to WAITING, although it has been answered before.
 */
const tabs: Record<RefundTab, (refund: Refund, userId: number) => boolean> = {
  [RefundTab.ALL]: () => true,
  [RefundTab.ASKED_BY_ME]: ({ request }, userId) => request.userId === userId,
  [RefundTab.WAITING]: ({ status }) => awaitsAnswer(status),
  [RefundTab.ANSWERED]: ({ status }) => !awaitsAnswer(status),
}

function toRefundOrder(api: Api, { id, number, orderId, status, request, answer, serialNo, doneTime }: Refund): RefundOrder {
  const order = toSharedOrder(api, getOrder(api, orderId))
  const applicant = toPerson(api, request.userId)
  // Stays undefined until somebody answers, and the approval fields below stay empty with it.
  const answerer = answer && toPerson(api, answer.userId)
  // The order has to be spread first, so that the refund's own `id` and `createTime` replace those
  // of the order.
  return {
    ...order,
    id,
    refundNo: number,
    refundTitle: order.stageName ?? order.orderTitle,
    refundStatus: status,
    refundStatusText: refundStatusNames[status],
    createTime: formatTime(request.time),
    refundApplyUserId: applicant.userId,
    refundApplyUserRealName: applicant.realName,
    refundApplyUserHeadImageUrl: applicant.headImageUrl,
    refundApplyTime: formatTime(request.time),
    refundApplyReasons: request.reason,
    approvalUserRealName: answerer?.realName,
    approvalUserHeadImageUrl: answerer?.headImageUrl,
    approvalTime: formatIfSet(answer?.time),
    approvalReasons: answer?.reason,
    refundSerialNo: serialNo,
    refundTime: formatIfSet(doneTime),
  }
}

export function refundCalls(api: Api): void {
  const filters = { queryType: read.oneOf(RefundTab), isPayer: read.boolean, refundStatus: read.optional(read.oneOf(RefundStatus)) }
  api.answer(findRefunds, { ...listReaders, ...filters }, (user, query) => {
    const { entId, queryType, isPayer, refundStatus } = query
    // Checked for the enterprise in the query before anything is searched. `isPayer` then picks
    // the side on which that enterprise must stand.
    mustHaveRight(api, user, entId, FinanceRight.REFUND)
    // The search finds orders, and each may bring several refunds: one rejected and one asked
    // later make two rows. Sorting and paging therefore work on refunds, newest request first.
    const refunds = searchOrders(api, isPayer ? 'payEntId' : 'revenueEntId', query)
      .flatMap(order => refundsOf(api, order))
      .filter(refund => tabs[queryType](refund, user.id) && (refundStatus === undefined || refund.status === refundStatus))
      .sort((a, b) => b.request.time - a.request.time)
    return toPage(refunds, query, refund => toRefundOrder(api, refund))
  })
  api.answer(getRefundItems, {}, () => Object.values(RefundStatus).map(value => ({ value, label: refundStatusNames[value] })))

  // The two detail calls differ just in whose right is checked. `as const` keeps the side a
  // literal type, so it can index the order.
  for (const [detailCall, side] of [[getRefundAsPayer, 'payEntId'], [getRefundAsPayee, 'revenueEntId']] as const) {
    api.answer(detailCall, { id: read.id }, (user, { id }) => {
      const refund = getRefund(api, id)
      // The enterprise comes from the refund's order and not from the input, so a caller cannot
      // name another one.
      mustHaveRight(api, user, getOrder(api, refund.orderId)[side], FinanceRight.REFUND)
      return toRefundOrder(api, refund)
    })
  }

  api.answer(createRefundOrder, { payOrderNo: read.words(40), refundApplyReasons: read.words(100) }, (user, { payOrderNo, refundApplyReasons }) => {
    askRefund(api, user, getOrderByNumber(api, payOrderNo), refundApplyReasons)
  })
  api.answer(confirmRefundOrder, { id: read.id }, (user, { id }) => confirmRefund(api, user, getRefund(api, id)))
  // Only a rejection takes a reason. The answer is recorded under the signed-in user, whatever
  // else the input names.
  api.answer(rejectRefundOrder, { id: read.id, approvalReasons: read.words(100) }, (user, { id, approvalReasons }) =>
    rejectRefund(api, user, getRefund(api, id), approvalReasons))
}
