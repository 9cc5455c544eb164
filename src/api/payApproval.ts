import { call, type Id } from '@/common/call'
import { ApprovalStatus, type ContractPayOrder, type FinancePage, type FinanceQuery, type PayOrderDetail } from './payOrder'

export const MAX_ORDER_APPROVERS = 5

/** An approver's step takes the code of the action as its status. */
export const ApprovalAction = { AGREE: ApprovalStatus.APPROVED, REJECT: ApprovalStatus.REJECTED, REFUSE: ApprovalStatus.REFUSED } as const
export type ApprovalAction = typeof ApprovalAction[keyof typeof ApprovalAction]

/** One approver's step. Its time may come under any of the three names. */
export interface ApprovalRecord {
  realName: string
  headImageUrl: string
  status: ApprovalStatus
  comments?: string
  operatedAt?: string
  approvalTime?: string
  time?: string
}

/** One submission of an order for approval. The person is the one who submitted it. */
export interface ApprovalSheet {
  approvalNo: string
  realName: string
  headImageUrl: string
  status: ApprovalStatus
  submittedAt: string
  approvalRecords?: ApprovalRecord[]
}

export interface ApprovalDetail extends PayOrderDetail { approvalRecords?: ApprovalRecord[] }

export const ApprovalTab = { ALL: 0, SENT_BY_ME: 1, MY_TURN: 2, DECIDED_BY_ME: 3 } as const
export type ApprovalTab = typeof ApprovalTab[keyof typeof ApprovalTab]

export const findApprovals = call.post<FinanceQuery<ApprovalTab>, FinancePage<ContractPayOrder>>('/zanth-contract/app/contract/pay_order/approvalPage')
export const getApprovalDetail = call.get<{ id: Id }, ApprovalDetail>('/zanth-contract/app/contract/pay_order/approvalDetail/:id')
export const getApprovalSheets = call.post<{ payOrderNo: string }, ApprovalSheet[]>(
  '/zanth-contract/app/contract/pay_order/listApprovalsByPayOrderNo/:payOrderNo',
)

/** Without `userIds` nobody has to approve, and without `payUserId` the applicant pays. */
export const applyForPayment = call.postOnce<{ id: Id, userIds?: number[], payUserId?: number }>('/zanth-contract/app/contract/pay_order/approvalApply')
export const decideApproval = call.postOnce<{ id: Id, action: ApprovalAction, comments: string, userId?: Id }>('/zanth-contract/app/contract/pay_order/approval')
