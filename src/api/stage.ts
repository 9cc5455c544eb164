import { call, type Id } from '@/common/call'
import type { ContractMember, Party } from './contractMember'
import type { SpaceType } from './space'
import type { ChosenUser, Task, TaskType, TaskUser } from './task'

/** How far the acceptance of a stage or a task is. Each checker has such a state too. */
export const CheckStatus = { NOT_BEGUN: 0, CHECKING: 1, PASSED: 2, FAILED: 3, REJECTED: 4 } as const
export type CheckStatus = typeof CheckStatus[keyof typeof CheckStatus]

/** Whose pass is needed. */
export const CheckType = { NOT_SET: 0, ANY: 1, ALL: 2, SINGLE: 3 } as const
export type CheckType = typeof CheckType[keyof typeof CheckType]

export const MAX_CHECKERS = 3

/** What has happened to a stage or a task since its contract was last signed. */
export const EditStatus = { DRAFT: 0, SIGNED: 1, ADDED: 2, CHANGED: 3, DELETED: 4, CHANGED_AND_DELETED: 5 } as const
export type EditStatus = typeof EditStatus[keyof typeof EditStatus]

export const StageStatus = { UNDER_WAY: 0, FINISHED: 1, OVERDUE: 2 } as const
export type StageStatus = typeof StageStatus[keyof typeof StageStatus]

export const StageType = { CONTRACT: 0, TASK_GROUP: 2 } as const
export type StageType = typeof StageType[keyof typeof StageType]

/** Where a new stage goes: at the end, or beside the stage `compareStageId`. */
export const AddType = { AT_END: 0, BEFORE: 1, AFTER: 2 } as const
export type AddType = typeof AddType[keyof typeof AddType]

export const ModifyType = { WHOLE: 0, TIME: 1 } as const
export type ModifyType = typeof ModifyType[keyof typeof ModifyType]

/** Its times read "2026-07-12 09:00". Both are missing or empty until they are set. */
export interface Span { startTime?: string, endTime?: string }

/** The organisation, work unit or task group that carries the work out. */
export interface Owner { spaceId: number, opeId: number, spaceType: SpaceType }

/** One period in which a contract, or the work of a task group, is carried out. */
export interface Stage extends Span, Owner {
  id: number
  contractId?: number
  stageName: string
  checkStandard: string
  /** The days that have passed, and all of them. */
  executeDays: number
  totalDays: number
  checkType: CheckType
  checkStatus: CheckStatus
  /** Which acceptance a verdict would belong to. A rejection ends one, and the next has another number. */
  round: number
  editStatus: EditStatus
  stageStatus: StageStatus
  /** The checkers. */
  userInfos: TaskUser[]
  /** The main tasks that fit the request. */
  taskList: Task[]
}

export interface StageDraft extends Span, Partial<Owner> {
  stageName: string
  checkStandard: string
  checkType: CheckType
  userInfos: ChosenUser[]
  stageType?: StageType
  contractId?: Id
  moduleId?: Id
  addType?: AddType
  compareStageId?: Id
}
export type StageChange = Partial<StageDraft> & { id: Id, modifyType: ModifyType }

export const getStage = call.get<{ id: Id }, Stage>('/zanth-contract/app/stage/get/:id')
export const createStage = call.postNew<StageDraft>('/zanth-contract/app/stage/create')
export const modifyGroupStage = call.put<StageChange>('/zanth-contract/app/stage/modify')
export const modifyContractStage = call.put<StageChange>('/zanth-contract/web/stage/modify')
/** In an amendment a signed stage is only marked as deleted, and `restoreStage` takes that back. */
export const deleteStage = call.deleteOnce<{ id: Id }>('/zanth-contract/app/stage/delete/:id')
export const restoreStage = call.delete<{ id: Id }>('/zanth-contract/web/stage/revokeDelete/:id')

/** The people of one party in a contract's channel, among whom a stage's checkers are chosen. */
export const findStageCandidates = call.post<{ id: Id, memberTagList: Party[], requestStatus?: number }, (ContractMember & { role: string })[] | null>(
  '/zanth-core-biz/channel/findChannelMemberList',
)

export const TaskFilter = { NOT_STARTED: '1', UNDER_WAY: '2', DONE: '3', OVERDUE: '4', CHECKING: '5', PASSED: '6', FAILED: '7' } as const
export type TaskFilter = typeof TaskFilter[keyof typeof TaskFilter]
/** A filter is empty before any choice, and this text once "all" has been chosen. */
export const ANY_TASK = 'null'

export interface StageQuery {
  contractId?: Id
  opeId?: Id
  spaceType?: SpaceType
  queryType: 0
  taskType?: TaskType | string
  taskStatus?: string
  /** Only the user's own tasks. */
  isExecutor?: boolean
}
/** With a filter, both leave out the stages without a fitting task. */
export const findGroupStages = call.post<StageQuery, Stage[] | null>('/zanth-contract/app/stage/list')
export const findContractStages = call.post<StageQuery, Stage[] | null>('/zanth-contract/app/stage/listByTaskStatus')
