/*
 * Turns approval records into the nodes of a timeline and finds the step at which the chain
 * stands. Both a rejection and a refusal to pay stop a chain.
 */
import type { ApprovalRecord } from '@/api/payApproval'
import { ApprovalStatus } from '@/api/payOrder'

const { NONE, WAITING, RUNNING, APPROVED, REJECTED, REFUSED } = ApprovalStatus

export const isStopped = ({ status }: Pick<ApprovalRecord, 'status'>): boolean => status === REJECTED || status === REFUSED

/** Where the chain stands: at the step that stopped it, or else at the last one that agreed. */
export function findActiveIndex(records: Pick<ApprovalRecord, 'status'>[]): number {
  const stopped = records.findIndex(isStopped)
  // With approved, approved, running the result is 1, the last agreement and not the running step.
  // If nobody has agreed, `findLastIndex` gives -1, which is raised to 0.
  return stopped >= 0 ? stopped : Math.max(0, records.findLastIndex(({ status }) => status === APPROVED))
}

/**
 * Only a step that has been decided carries a `mark`.
 */
const states: Record<ApprovalStatus, { text: string, colour: string, mark?: ApprovalStatus }> = {
  [NONE]: { text: '无需审批', colour: 'text-sub' },
  [WAITING]: { text: '待审批', colour: 'text-sub' },
  [RUNNING]: { text: '审批中', colour: 'text-ink' },
  [APPROVED]: { text: '已同意', colour: 'text-sub', mark: APPROVED },
  [REJECTED]: { text: '审批驳回', colour: 'text-danger-deep', mark: REJECTED },
  [REFUSED]: { text: '已拒付', colour: 'text-sub', mark: REFUSED },
}

/**
 * An unknown status is shown like a running one. The first time that is filled in wins, and
 * comments appear as a reason only on a rejection.
 */
export const toNode = ({ realName, headImageUrl, status, comments, operatedAt, approvalTime, time }: ApprovalRecord) => ({
  ...states[status] ?? states[RUNNING],
  name: realName,
  url: headImageUrl,
  time: operatedAt || approvalTime || time,
  reason: status === REJECTED ? comments?.trim() : '',
})
