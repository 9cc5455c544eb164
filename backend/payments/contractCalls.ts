import { z } from 'zod'
import { createPayOrder, getContractPayAmount, getContractPayOrder, getContractPayOrders, getPayStages, orderTitlePattern } from '@/api/contractPayment'
import { PayMode } from '@/api/payOrder'
import { getContract, mustBeMember } from '../contracts/contracts.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { newestFirst } from './lists.ts'
import { getOrder, isUnpaid, ordersOf, toFen } from './orders.ts'
import { payStagesOf, prepareOrder, raiseOrder } from './raising.ts'
import type { Order } from './records.ts'
import { toContractAmounts, toSharedOrder } from './toPayOrder.ts'

const application = {
  contractId: read.id,
  orderTitle: read.words(20).regex(orderTitlePattern, '标题仅支持中文、英文、数字'),
  payAmount: read.money,
  payMode: read.oneOf(PayMode),
  orderExpireDate: z.iso.date(),
  remark: read.optional(read.text(100), ''),
  stageId: read.optional(read.id),
  preview: read.optional(read.boolean, false),
}

/** The calls of the contract view. They need a place in the contract, and no finance right. */
export function contractCalls(api: Api): void {
  const toSheet = (order: Order) => ({ ...toSharedOrder(api, order), ...toContractAmounts(api, getContract(api, order.contractId)) })

  api.answer(createPayOrder, application, (user, { orderTitle, payAmount, orderExpireDate, preview, ...rest }) => {
    const draft = { ...rest, title: orderTitle, fen: toFen(payAmount), dueDate: orderExpireDate }
    if (preview) return { ...toSheet({ ...prepareOrder(api, user, draft), id: 0 }), orderStatusText: '待提交' }
    return toSheet(raiseOrder(api, user, draft))
  })

  api.answer(getContractPayAmount, { id: read.id }, (user, { id }) => {
    const { contract } = mustBeMember(api, user.id, id)
    return { ...toContractAmounts(api, contract), notPayOrderTotal: ordersOf(api, id).filter(isUnpaid).length }
  })
  api.answer(getContractPayOrders, { id: read.id }, (user, { id }) => {
    mustBeMember(api, user.id, id)
    return newestFirst(ordersOf(api, id)).map(order => toSharedOrder(api, order))
  })
  api.answer(getContractPayOrder, { id: read.id }, (user, { id }) => {
    const order = getOrder(api, id)
    mustBeMember(api, user.id, order.contractId)
    return toSheet(order)
  })
  api.answer(getPayStages, { id: read.id }, (user, { id }) => {
    mustBeMember(api, user.id, id)
    return payStagesOf(api, id).map(stage => ({ stageId: stage.id, stageName: stage.name, related: stage.isLinked }))
  })
}
