import { call, type Id } from '@/common/call'
import { CheckStatus, type CheckType } from './stage'
import type { Seen } from './submission'

/** What a `businessId` names. */
export const BusinessType = { STAGE: 0, TASK: 1 } as const
export type BusinessType = typeof BusinessType[keyof typeof BusinessType]

/** A stage is never failed. */
export const verdicts = [CheckStatus.PASSED, CheckStatus.FAILED, CheckStatus.REJECTED] as const
export type Verdict = typeof verdicts[number]

/** The scores of a pass, each 0 to 5 in half steps. `score` rates the professionalism. */
export interface WorkScores { score: number, attitude: number, satisfaction: number }
export interface Judgement extends WorkScores { checkStatus: Verdict, checkRemark: string }

export interface CheckRecord extends Judgement {
  id: number
  realName: string
  headImageUrl?: string
  createTime: string
  /** The completion with which a rejected task went back. */
  updateProgress?: number
}
/** The verdicts of one round. */
export type CheckRecordGroup = CheckRecord[]

export const startTaskCheck = call.postOnce<{ id: Id }, boolean>('/zanth-contract/app/task/startCheck/:id')
export const startStageCheck = call.post<{ id: Id }>('/zanth-contract/app/stage/startCheck/:id')
export const executeCheck = call.postOnce<
  Judgement & Seen & { businessId: Id, businessType: BusinessType, checkType?: CheckType, userId?: Id, updateProgress?: number, updateEndTime?: string }
>('/zanth-contract/app/stage-task-user/executeCheck')

export const getCheckRecords = call.get<{ businessType: BusinessType, businessId: Id }, CheckRecordGroup[] | null>(
  '/zanth-contract/app/task/checkRecordList/:businessType/:businessId',
)
export const getStageCheckRecords = call.get<{ id: Id }, { checkRecordList?: CheckRecordGroup[] | null }>('/zanth-contract/app/stage/checkRecordList/:id')
