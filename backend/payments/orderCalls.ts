import { Collection, findPayOrders, findRevenueOrders, getPayOrder, getRevenueOrder, refusePayOrder, settlePayOrder } from '@/api/payOrder'
import { OrderStatus, PayOrderTab, RevenueTab } from '@/api/payOrder'
import { FinanceRight } from '@/api/tool'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { refuseOrder } from './approvals.ts'
import { listReaders, newestFirst, searchOrders, toPage } from './lists.ts'
import { getOrder, getOrderByNumber, isPaid, isUnpaid } from './orders.ts'
import { settleOrder } from './paying.ts'
import type { Order } from './records.ts'
import { hasRight, mustHaveRight } from './steps.ts'
import { toDetails, toPayOrder, toSharedOrder } from './toPayOrder.ts'

const tabs: Record<PayOrderTab, (order: Order) => boolean> = {
  [PayOrderTab.ALL]: () => true,
  [PayOrderTab.UNPAID]: isUnpaid,
  [PayOrderTab.PAID]: isPaid,
  [PayOrderTab.REFUSED]: ({ status }) => status === OrderStatus.REFUSED,
  [PayOrderTab.VOID]: ({ status }) => status === OrderStatus.REFUNDED,
}
const collections: Record<Collection, (order: Order) => boolean> = { [Collection.OUTSTANDING]: isUnpaid, [Collection.RECEIVED]: isPaid }

export function orderCalls(api: Api): void {
  const filters = { queryType: read.oneOf(PayOrderTab), payUserId: read.optional(read.id), search: read.text(100).optional() }
  api.answer(findPayOrders, { ...listReaders, ...filters }, (user, { search, ...query }) => {
    const { entId, queryType, payUserId } = query
    // The hub asks everyone who holds the tool for their own payments.
    mustHaveRight(api, user, entId, payUserId === user.id ? undefined : FinanceRight.PAYMENT)
    // An order without a payer is everybody's who may apply for its payment, also after one of them has refused it. The hub, which sends no search, shows only what is left to pay.
    const mayApply = search !== undefined && !!payUserId && hasRight(api, payUserId, entId, FinanceRight.PAYMENT)
    const isOfPayer = ({ application }: Order) => !payUserId || (application ? application.payerId === payUserId : mayApply)
    const orders = searchOrders(api, 'payEntId', { entId, search }).filter(tabs[queryType]).filter(isOfPayer)
    return toPage(newestFirst(orders), query, order => toPayOrder(api, order))
  })

  api.answer(getPayOrder, { id: read.id }, (user, { id }) => {
    const order = getOrder(api, id)
    mustHaveRight(api, user, order.payEntId, FinanceRight.PAYMENT)
    return { ...toPayOrder(api, order), ...toDetails(api, order) }
  })

  api.answer(refusePayOrder, { id: read.id, rejectedPayReasons: read.words(100) }, (user, { id, rejectedPayReasons }) =>
    refuseOrder(api, user, getOrder(api, id), rejectedPayReasons))
  api.answer(settlePayOrder, { payOrderNo: read.words(40) }, (user, { payOrderNo }) => settleOrder(api, user, getOrderByNumber(api, payOrderNo)))

  api.answer(findRevenueOrders, { ...listReaders, queryType: read.oneOf(RevenueTab), payStatus: read.optional(read.oneOf(Collection)) }, (user, query) => {
    const { entId, queryType, payStatus } = query
    mustHaveRight(api, user, entId, FinanceRight.RECEIPT)
    const orders = searchOrders(api, 'revenueEntId', query)
      .filter(({ raiserId }) => queryType === RevenueTab.ALL || raiserId === user.id)
      .filter(order => !payStatus || collections[payStatus](order))
    return toPage(newestFirst(orders), query, order => toSharedOrder(api, order))
  })

  api.answer(getRevenueOrder, { id: read.id }, (user, { id }) => {
    const order = getOrder(api, id)
    mustHaveRight(api, user, order.revenueEntId, FinanceRight.RECEIPT)
    return { ...toSharedOrder(api, order), ...toDetails(api, order) }
  })
}
