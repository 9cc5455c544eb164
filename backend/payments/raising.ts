/*
 * Turns a request for money under a signed contract into a payment order. `prepareOrder` does the
 * checking and builds the order without storing it, so a preview and a real application follow the
 * same rules; `raiseOrder` stores the result and tells the paying side. Amounts are compared in
 * whole fen, which avoids rounding errors.
 */
import { OrderStatus } from '@/api/payOrder'
import { EditStatus } from '@/api/stage'
import { FinanceRight } from '@/api/tool'
import { formatDate } from '@/common/date'
import { formatMoney } from '@/common/money'
import { enterpriseOf, mustBeMember } from '../contracts/contracts.ts'
import type { Contract } from '../contracts/records.ts'
import { signedTermsOf } from '../contracts/signedTerms.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { payMethodsOf } from '../merchants/businesses.ts'
import { stagesOf } from '../tasks/stages.ts'
import type { User } from '../users/records.ts'
import { staffOf, tell } from './news.ts'
import { isVoid, nextNumber, ordersOf, sumFen, toFen, toYuan } from './orders.ts'
import type { Order } from './records.ts'

/**
 * Carries just the id of a stage. The order itself keeps the stage's id and name, looked up by
 * `getFreeStage`.
 */
export interface OrderDraft extends Pick<Order, 'contractId' | 'title' | 'fen' | 'payMode' | 'dueDate' | 'remark'> { stageId?: number }

/**
 * Without signed terms or an amount this is 0, which leaves nothing to apply for.
 */
export const signedFenOf = (api: Api, contract: Contract): number => toFen(signedTermsOf(api, contract)?.amount ?? 0)

/** The signed stages of a contract. A stage is free again once its order is void. */
export function payStagesOf(api: Api, contractId: number) {
  // Orders without a stage add `undefined` here, which matches no stage id.
  const linkedIds = ordersOf(api, contractId).filter(order => !isVoid(order)).map(({ stage }) => stage?.id)
  return stagesOf(api, contractId)
    .filter(({ editStatus }) => editStatus !== EditStatus.DRAFT && editStatus !== EditStatus.ADDED)
    .map(({ id, stageName }) => ({ id, name: stageName, isLinked: linkedIds.includes(id) }))
}

function getFreeStage(api: Api, contractId: number, stageId: number): Order['stage'] {
  const stage = payStagesOf(api, contractId).find(({ id }) => id === stageId)
  if (!stage) throw new Refusal('项目阶段不存在')
  if (stage.isLinked) throw new Refusal('该项目阶段已关联其他付款单')
  return { id: stage.id, name: stage.name }
}

/** Checks an application and answers the order that it would become. A preview shows this. */
export function prepareOrder(api: Api, user: User, { stageId, ...draft }: OrderDraft): Omit<Order, 'id'> {
  const { contract, member } = mustBeMember(api, user.id, draft.contractId)
  const payer = signedTermsOf(api, contract)?.payer
  if (!payer) throw new Refusal('合同尚未签约或未约定付款方')
  const payee = payer === 'PARTY_A' ? 'PARTY_B' : 'PARTY_A'
  // The caller must be a signing agent and also belong to the party that receives the money.
  if (!member.isAgent || member.party !== payee) throw new Refusal('仅收款方签约代表可以发起付款申请')

  const [payEntId, revenueEntId] = [enterpriseOf(contract, payer), enterpriseOf(contract, payee)]
  if (!payEntId || !revenueEntId) throw new Refusal('合同双方均为企业时才能发起付款申请')
  if (!payMethodsOf(api, revenueEntId, contract.industryId!).length) throw new Refusal('收款方尚未开通收款商户及业务')

  // Void orders give their share back. With 1,000.00 signed, an order of 300.00 and a void one of
  // 200.00, 100,000 - 30,000 leaves 70,000 fen. The floor of 0 covers orders that exceed the
  // signed amount.
  const openFen = Math.max(0, signedFenOf(api, contract) - sumFen(ordersOf(api, contract.id).filter(order => !isVoid(order))))
  // Needs a check of its own, because 0 would pass the comparison with the balance. An amount
  // equal to the balance is allowed.
  if (!draft.fen) throw new Refusal('付款金额须大于0')
  if (draft.fen > openFen) throw new Refusal(`付款金额超出合同可申请余额 ¥${formatMoney(toYuan(openFen))}`)
  // Compares dates as text, which works for the year-month-day form. Today itself is accepted.
  if (draft.dueDate < formatDate(Date.now())) throw new Refusal('预期时限不能早于今天')

  const stage = stageId ? getFreeStage(api, contract.id, stageId) : undefined
  const number = nextNumber(api, 'payOrders', 'FK')
  return { ...draft, number, stage, payEntId, revenueEntId, raiserId: user.id, createTime: Date.now(), status: OrderStatus.RAISED }
}

export function raiseOrder(api: Api, user: User, draft: OrderDraft): Order {
  const order = api.world.table('payOrders').add(prepareOrder(api, user, draft))
  // Goes to those who hold the payment right at the paying enterprise, since no payer is named
  // yet.
  const userIds = staffOf(api, order.payEntId, FinanceRight.PAYMENT)
  tell(api, order, 'HTFKSQ', { side: 'payEntId', userIds, title: '合同付款申请', outcome: `已由收款方提交，请在 ${order.dueDate} 之前支付` })
  return order
}
