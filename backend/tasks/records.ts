import type { Judgement } from '@/api/acceptance'
import type { CheckStatus, CheckType, EditStatus, Span } from '@/api/stage'
import type { TaskContent, TaskType } from '@/api/task'
import type { RecordType } from '@/api/taskWork'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    stages: StageRow
    tasks: TaskRow
    verdicts: VerdictRow
    taskRecords: ExecuteRecordRow
    taskFiles: FileRow
    taskGroups: TaskGroupRow
  }
}

export interface Checker { userId: number, checkStatus: CheckStatus }

/** What stages and tasks share: they are planned, carried out by a node, and accepted in rounds. */
export interface Work extends Row, Span {
  /** Missing in a task group. */
  contractId?: number
  /** Party B of the contract, or the task group. */
  nodeId: number
  editStatus: EditStatus
  checkers: Checker[]
  checkType: CheckType
  checkStatus: CheckStatus
  /** How often its acceptance has been started. */
  round: number
  /** When it passed or failed. Its days stop counting then. */
  overTime?: number
}

export interface StageRow extends Work { stageName: string, checkStandard: string, order: number }

export interface TaskRow extends Work, TaskContent {
  stageId: number
  parentId?: number
  taskType: TaskType
  progress: number
  executorIds: number[]
}

/** `workId` names a stage or a task. */
export interface VerdictRow extends Row, Judgement { workId: number, round: number, userId: number, time: number, updateProgress?: number }
export interface ExecuteRecordRow extends Row { taskId: number, userId: number, recordType: RecordType, recordContent: string, time: number }
export interface FileRow extends Row { taskId: number, fileName: string, fileUrl: string }

/** What a task group has beyond its node, whose id it shares. */
export interface TaskGroupRow extends Row { creatorId: number }
