import { BusinessStatus } from '@/api/notice'
import { ApprovalAction } from '@/api/payApproval'
import { ApprovalStatus, OrderStatus, PayStatus } from '@/api/payOrder'
import { FinanceRight } from '@/api/tool'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { endMatter, settleMatter } from '../notices/notices.ts'
import { onHoldingsChanged } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import { askToAct, payeesOf, staffOf, tell } from './news.ts'
import { attemptsOf, currentApproval, currentStep, nextNumber } from './orders.ts'
import type { Approval, Order } from './records.ts'
import { hasRight, mustBeAble } from './steps.ts'

/** The paying side's way from a raised order to one that may be paid, or to its refusal. */

const side = 'payEntId'

/** Gives the order to its next approver, and after the last one to its payer. */
function handOn(api: Api, order: Order) {
  const approval = currentApproval(api, order)
  const next = approval?.steps.find(({ status }) => status === ApprovalStatus.WAITING)
  if (approval && next) {
    next.status = ApprovalStatus.RUNNING
    order.status = OrderStatus.IN_APPROVAL
    askToAct(api, order, 'SPFKSQ', approval.id, { side, userIds: [next.userId], title: '付款待审批', outcome: '等待您审批' })
  }
  else {
    order.status = OrderStatus.TO_PAY
    order.releaseTime = Date.now()
    askToAct(api, order, 'PAYQR', order.id, { side, userIds: [order.application!.payerId], title: '付款单待支付', outcome: '等待您支付' })
  }
  returnIfStranded(api, order)
}

function makeVoid(api: Api, order: Order, reason: string) {
  order.status = OrderStatus.REFUSED
  const news = { title: '付款单已作废', outcome: `已被拒付：${reason}` }
  tell(api, order, 'HTFKZF', { ...news, side: 'revenueEntId', userIds: payeesOf(api, order) })
  if (order.application) tell(api, order, 'HTFKZF', { ...news, side, userIds: [order.application.userId] })
}

export function refuseOrder(api: Api, user: User, order: Order, reason: string): void {
  mustBeAble(api, user, order, 'refuse')
  order.application = undefined
  order.stop = { userId: user.id, time: Date.now(), reason }
  makeVoid(api, order, reason)
}

function addApproval(api: Api, order: Order, applicantId: number, approverIds: number[]): Approval {
  const steps = approverIds.map(userId => ({ userId, status: ApprovalStatus.WAITING }))
  return api.world.table('payApprovals').add({ number: nextNumber(api, 'payApprovals', 'SP'), orderId: order.id, applicantId, createTime: Date.now(), steps })
}

export function applyToPay(api: Api, user: User, order: Order, approverIds: number[] = [], payerId = user.id): void {
  mustBeAble(api, user, order, 'apply')
  if (new Set(approverIds).size < approverIds.length) throw new Refusal('审批人不能重复')
  if (approverIds.some(id => !hasRight(api, id, order.payEntId, FinanceRight.EXAMINE))) throw new Refusal('所选审批人没有审批权限')
  if (!hasRight(api, payerId, order.payEntId, FinanceRight.PAYMENT)) throw new Refusal('所选付款人没有付款权限')

  const approvalId = approverIds.length ? addApproval(api, order, user.id, approverIds).id : undefined
  order.application = { userId: user.id, time: Date.now(), payerId, approvalId }
  handOn(api, order)
}

export function decide(api: Api, user: User, order: Order, action: ApprovalAction, comments = ''): void {
  mustBeAble(api, user, order, 'decide')
  const approval = currentApproval(api, order)!
  const step = currentStep(approval)!
  const isAgreed = action === ApprovalAction.AGREE
  if (step.userId !== user.id) throw new Refusal('当前不是由您审批')
  if (!isAgreed && !comments) throw new Refusal('请填写您的审批意见')

  Object.assign(step, { status: action, comments, time: Date.now() })
  settleMatter(api, approval.id, { answer: isAgreed ? BusinessStatus.AGREED : BusinessStatus.REFUSED })
  const userIds = [approval.applicantId]
  if (isAgreed) {
    if (step === approval.steps.at(-1)) tell(api, order, 'HTFKTG', { side, userIds, title: '付款审批通过', outcome: '已通过审批' })
    return handOn(api, order)
  }

  order.stop = { userId: user.id, time: Date.now(), reason: comments }
  if (action === ApprovalAction.REFUSE) return makeVoid(api, order, comments)
  order.status = OrderStatus.RAISED
  order.application = undefined
  tell(api, order, 'HTFKBH', { side, userIds, title: '付款审批驳回', outcome: `被驳回：${comments}` })
}

/** Only one person can move an order that is in approval or waits for payment. If that person has lost the right, the order can be applied for anew. */
export function returnIfStranded(api: Api, order: Order): void {
  if (order.status !== OrderStatus.IN_APPROVAL && order.status !== OrderStatus.TO_PAY) return
  const approval = currentApproval(api, order)
  const step = currentStep(approval)
  const canAct = step
    ? hasRight(api, step.userId, order.payEntId, FinanceRight.EXAMINE)
    : hasRight(api, order.application!.payerId, order.payEntId, FinanceRight.PAYMENT)
  // A running attempt may still bring the money.
  if (canAct || attemptsOf(api, order).at(-1)?.status === PayStatus.RUNNING) return

  const reason = step ? '审批人已无审批权限' : '付款人已无付款权限'
  if (step) {
    const time = Date.now()
    Object.assign(step, { status: ApprovalStatus.REJECTED, comments: reason, time })
    order.stop = { userId: step.userId, time, reason }
  }
  endMatter(api, step ? approval!.id : order.id)
  order.status = OrderStatus.RAISED
  order.application = undefined
  const userIds = staffOf(api, order.payEntId, FinanceRight.PAYMENT)
  tell(api, order, 'HTFKSQ', { side, userIds, title: '付款单已退回', outcome: `因${reason}被退回，请重新发起付款` })
}

export const followRights = (api: Api): void =>
  onHoldingsChanged(api, () => api.world.table('payOrders').all().forEach(order => returnIfStranded(api, order)))
