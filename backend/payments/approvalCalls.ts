import {
  applyForPayment,
  ApprovalAction,
  ApprovalTab,
  decideApproval,
  findApprovals,
  getApprovalDetail,
  getApprovalSheets,
  MAX_ORDER_APPROVERS,
} from '@/api/payApproval'
import { FinanceRight } from '@/api/tool'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { User } from '../users/records.ts'
import { applyToPay, decide } from './approvals.ts'
import { listReaders, newestFirst, searchOrders, toPage } from './lists.ts'
import { approvalsOf, currentStep, getOrder, getOrderByNumber, statusOfApproval } from './orders.ts'
import type { Approval } from './records.ts'
import { hasRight, mustHaveRight } from './steps.ts'
import { toApprovalRecords, toDetails, toPayOrder, toPerson } from './toPayOrder.ts'

const tabs: Record<ApprovalTab, (approval: Approval, userId: number) => boolean> = {
  [ApprovalTab.ALL]: () => true,
  [ApprovalTab.SENT_BY_ME]: ({ applicantId }, userId) => applicantId === userId,
  [ApprovalTab.MY_TURN]: (approval, userId) => currentStep(approval)?.userId === userId,
  [ApprovalTab.DECIDED_BY_ME]: ({ steps }, userId) => steps.some(step => step.userId === userId && !!step.time),
}

export function approvalCalls(api: Api): void {
  /** Those who send orders for approval may follow them too. */
  function mustFollowApprovals(user: User, entId: number) {
    if (!hasRight(api, user.id, entId, FinanceRight.PAYMENT)) mustHaveRight(api, user, entId, FinanceRight.EXAMINE)
  }

  api.answer(findApprovals, { ...listReaders, queryType: read.oneOf(ApprovalTab) }, (user, query) => {
    // The hub asks everyone who holds the tool what waits for them.
    if (query.queryType === ApprovalTab.MY_TURN) mustHaveRight(api, user, query.entId)
    else mustFollowApprovals(user, query.entId)
    const lastApprovals = searchOrders(api, 'payEntId', query)
      .map(order => approvalsOf(api, order))
      .filter(approvals => approvals.some(approval => tabs[query.queryType](approval, user.id)))
      .map(approvals => approvals.at(-1)!)
    return toPage(newestFirst(lastApprovals), query, ({ orderId }) => toPayOrder(api, getOrder(api, orderId)))
  })

  api.answer(getApprovalDetail, { id: read.id }, (user, { id }) => {
    const order = getOrder(api, id)
    mustFollowApprovals(user, order.payEntId)
    const approval = approvalsOf(api, order).at(-1)
    return { ...toPayOrder(api, order), ...toDetails(api, order), approvalRecords: approval && toApprovalRecords(api, approval) }
  })

  api.answer(getApprovalSheets, { payOrderNo: read.words(40) }, (user, { payOrderNo }) => {
    const order = getOrderByNumber(api, payOrderNo)
    mustFollowApprovals(user, order.payEntId)
    return newestFirst(approvalsOf(api, order)).map(approval => ({
      ...toPerson(api, approval.applicantId),
      approvalNo: approval.number,
      status: statusOfApproval(approval),
      submittedAt: formatTime(approval.createTime),
      approvalRecords: toApprovalRecords(api, approval),
    }))
  })

  const application = { id: read.id, userIds: read.optional(read.list(read.id, MAX_ORDER_APPROVERS)), payUserId: read.optional(read.id) }
  api.answer(applyForPayment, application, (user, { id, userIds, payUserId }) => applyToPay(api, user, getOrder(api, id), userIds, payUserId))

  const decision = { id: read.id, action: read.oneOf(ApprovalAction), comments: read.optional(read.text(100), '') }
  api.answer(decideApproval, decision, (user, { id, action, comments }) => decide(api, user, getOrder(api, id), action, comments.trim()))
}
