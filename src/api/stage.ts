/** How far the acceptance of a stage or a task is. */
export const CheckStatus = { NOT_BEGUN: 0, CHECKING: 1, PASSED: 2, FAILED: 3, REJECTED: 4 } as const
export type CheckStatus = typeof CheckStatus[keyof typeof CheckStatus]

/** What has happened to a stage or a task since its contract was last signed. */
export const EditStatus = { DRAFT: 0, SIGNED: 1, ADDED: 2, CHANGED: 3, DELETED: 4, CHANGED_AND_DELETED: 5 } as const
export type EditStatus = typeof EditStatus[keyof typeof EditStatus]

export const StageStatus = { UNDER_WAY: 0, FINISHED: 1, OVERDUE: 2 } as const
export type StageStatus = typeof StageStatus[keyof typeof StageStatus]

/** One period in which a contract is carried out. Its times read "2026-07-12 09:00". */
export interface Stage {
  id: number
  stageName: string
  startTime?: string
  endTime?: string
  /** The days that have passed, and all of them. */
  executeDays: number
  totalDays: number
  checkStatus: CheckStatus
  editStatus: EditStatus
  stageStatus: StageStatus
}
