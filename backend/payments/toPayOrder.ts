import type { Party } from '@/api/contractMember'
import type { ApprovalRecord } from '@/api/payApproval'
import { ApprovalStatus, isSentAgain, OrderStatus, PayStatus, type ContractAmounts, type ContractPayOrder, type PayOrderDetail } from '@/api/payOrder'
import { formatDate, MINUTE } from '@/common/date'
import { agentsOf, enterpriseOf, getContract } from '../contracts/contracts.ts'
import type { Contract } from '../contracts/records.ts'
import { signedNameOf } from '../contracts/signedTerms.ts'
import { formatIfSet, formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { pictureOf, signingName } from '../users/users.ts'
import { approvalsOf, attemptsOf, currentStep, enterpriseName, isPaid, isUnpaid, ordersOf, refundsOf, statusOfApproval, sumFen, toYuan } from './orders.ts'
import { signedFenOf } from './raising.ts'
import type { Approval, Order } from './records.ts'
import { orderStatusNames } from './steps.ts'
import { toCapitalAmount } from './toCapitalAmount.ts'

export function toPerson({ world }: Api, userId: number) {
  const user = world.table('users').get(userId)!
  const name = signingName(user)
  return { userId, realName: name, nickName: name, headImageUrl: pictureOf(user) }
}

function toWaitingTime(since: number): string {
  const minutes = Math.max(1, Math.floor((Date.now() - since) / MINUTE))
  const hours = Math.floor(minutes / 60)
  if (hours >= 24) return `${Math.floor(hours / 24)}天${hours % 24}小时`
  return hours ? `${hours}小时${minutes % 60}分钟` : `${minutes}分钟`
}

/** What both parties of the contract may know. Who approves and who pays is the paying enterprise's own affair. */
export function toSharedOrder(api: Api, order: Order): ContractPayOrder {
  const { id, status, stop } = order
  const contract = getContract(api, order.contractId)
  const raiser = toPerson(api, order.raiserId)
  const stopper = stop && toPerson(api, stop.userId)
  const approval = approvalsOf(api, order).at(-1)
  const attempt = attemptsOf(api, order).at(-1)
  const statusWithoutApproval = status === OrderStatus.REFUSED ? ApprovalStatus.REJECTED : ApprovalStatus.NONE
  return {
    id,
    payOrderNo: order.number,
    orderTitle: order.title,
    payAmount: toYuan(order.fen),
    payAmountUppercase: toCapitalAmount(order.fen),
    payMode: order.payMode,
    remark: order.remark,
    stageId: order.stage?.id,
    stageName: order.stage?.name,
    orderExpireDate: order.dueDate,
    isExpire: isUnpaid(order) && order.dueDate < formatDate(Date.now()),
    createTime: formatTime(order.createTime),
    orderStatus: status,
    orderStatusText: orderStatusNames[status],
    contractId: contract.id,
    contName: signedNameOf(api, contract),
    contNo: contract.contNo,
    endSignTime: formatTime(contract.signTime!),
    payEntName: enterpriseName(api, order.payEntId),
    revenueEntId: order.revenueEntId,
    revenueEntName: enterpriseName(api, order.revenueEntId),
    revenueUserRealName: raiser.realName,
    revenueUserHeadImageUrl: raiser.headImageUrl,
    approvalStatus: approval ? statusOfApproval(approval) : statusWithoutApproval,
    approvalNo: approval?.number,
    rejectedUserRealName: stopper?.realName,
    rejectedUserHeadImageUrl: stopper?.headImageUrl,
    rejectedTime: formatIfSet(stop?.time),
    rejectedReasons: stop?.reason,
    payStatus: attempt?.status ?? PayStatus.UNPAID,
    payMethod: attempt?.method,
    payExpireTime: attempt?.status === PayStatus.RUNNING ? formatTime(attempt.expireTime) : undefined,
    paidTime: formatIfSet(attempt?.paidTime),
    settlementStatus: status >= OrderStatus.PAID && status <= OrderStatus.SETTLED ? status : undefined,
    settlementTime: formatIfSet(order.settleTime),
    refundNo: refundsOf(api, order).at(-1)?.number,
  }
}

const approvalTexts: Partial<Record<ApprovalStatus, string>> = {
  [ApprovalStatus.NONE]: '无需审批',
  [ApprovalStatus.RUNNING]: '审批中',
  [ApprovalStatus.APPROVED]: '审批通过',
  [ApprovalStatus.REJECTED]: '审批驳回',
  [ApprovalStatus.REFUSED]: '已拒付',
}

/** An order as the paying side sees it. */
export function toPayOrder(api: Api, order: Order): ContractPayOrder {
  const shared = toSharedOrder(api, order)
  const approval = approvalsOf(api, order).at(-1)
  const application = approval ? { userId: approval.applicantId, time: approval.createTime } : order.application
  const applicant = application && toPerson(api, application.userId)
  const payer = order.application && toPerson(api, order.application.payerId)
  return {
    ...shared,
    orderStatusText: isSentAgain(shared) ? '驳回后重新发起' : approvalTexts[shared.approvalStatus] ?? '',
    payUserId: payer?.userId,
    payUserRealName: payer?.realName,
    payUserHeadImageUrl: payer?.headImageUrl,
    approvalApplyUserRealName: applicant?.realName,
    approvalApplyUserHeadImageUrl: applicant?.headImageUrl,
    approvalApplyTime: formatIfSet(application?.time),
    approvers: approval?.steps.map(({ userId, status }) => ({ ...toPerson(api, userId), status })),
    currentApproverId: currentStep(approval)?.userId,
    waitingTime: order.status === OrderStatus.TO_PAY ? toWaitingTime(order.releaseTime!) : undefined,
  }
}

export const toApprovalRecords = (api: Api, { steps }: Approval): ApprovalRecord[] =>
  steps.map(({ userId, status, comments, time }) => ({ ...toPerson(api, userId), status, comments, operatedAt: formatIfSet(time) }))

export function toContractAmounts(api: Api, contract: Contract): ContractAmounts {
  const signed = signedFenOf(api, contract)
  const paid = sumFen(ordersOf(api, contract.id).filter(isPaid))
  return { allAmount: toYuan(signed), contractPaidAmount: toYuan(paid), contractNotPaidAmount: toYuan(Math.max(0, signed - paid)) }
}

/** What the details add to a list's row. */
export function toDetails(api: Api, order: Order): Omit<PayOrderDetail, keyof ContractPayOrder> {
  const contract = getContract(api, order.contractId)
  const refund = refundsOf(api, order).at(-1)
  function pictureOfAgent(party: Party) {
    const [agent] = agentsOf(api, contract.id, party)
    return agent && toPerson(api, agent.userId).headImageUrl
  }
  return {
    ...toContractAmounts(api, contract),
    refundOrder: refund && { id: refund.id },
    partyaEntName: enterpriseName(api, enterpriseOf(contract, 'PARTY_A')),
    partybEntName: enterpriseName(api, enterpriseOf(contract, 'PARTY_B')),
    partyaUserHeadImageUrl: pictureOfAgent('PARTY_A'),
    partybUserHeadImageUrl: pictureOfAgent('PARTY_B'),
  }
}
