import { call, type Id } from '@/common/call'
import type { BusinessType } from './acceptance'
import type { SpaceType } from './space'
import { CheckStatus, type CheckType, type EditStatus, type Owner, type Span } from './stage'

/** A contract lays its tasks down, party B adds group tasks after the signature, and a task group has internal ones. */
export const TaskType = { CONTRACT: 1, GROUP: 2, INTERNAL: 3 } as const
export type TaskType = typeof TaskType[keyof typeof TaskType]

export const TaskLevel = { URGENT: 1, HIGH: 2, NORMAL: 3, LOW: 4 } as const
export type TaskLevel = typeof TaskLevel[keyof typeof TaskLevel]

export const ExecuteStatus = { NOT_STARTED: 0, UNDER_WAY: 1, DONE: 2 } as const
export type ExecuteStatus = typeof ExecuteStatus[keyof typeof ExecuteStatus]

/** The work is in its executors' hands: its acceptance has not begun, or has sent it back. */
export const isWithExecutors = ({ checkStatus }: { checkStatus: CheckStatus }): boolean =>
  checkStatus === CheckStatus.NOT_BEGUN || checkStatus === CheckStatus.REJECTED
export const isOver = ({ checkStatus }: { checkStatus: CheckStatus }): boolean => checkStatus === CheckStatus.PASSED || checkStatus === CheckStatus.FAILED

/** An executor or a checker. */
export interface TaskUser {
  id?: number
  userId: number
  realName: string
  headImageUrl?: string
  spaceType?: SpaceType
  opeId?: number
  /** A checker's own verdict. */
  checkStatus?: CheckStatus
}
export type ChosenUser = Partial<TaskUser> & { userId: number, orderNum?: number }

/** What people write about a task. Its forms, its calls and the stored record all take their fields from here. */
export interface TaskContent extends Span { taskName: string, description: string, taskLevel?: TaskLevel }

export interface Task extends TaskContent, Owner {
  id: number
  stageId: number
  contractId?: number
  taskType: TaskType
  /** 0 to 100. */
  progress: number
  executeStatus: ExecuteStatus
  checkType: CheckType
  checkStatus: CheckStatus
  /** As that of a stage. */
  round: number
  editStatus: EditStatus
  /** `executeDays` stops at `totalDays`, and `overdueDays` counts on. */
  executeDays: number
  totalDays: number
  isOverdue: boolean
  overdueDays: number
  isMain: boolean
  parentTaskId?: number
  parentTaskName?: string
  subTaskList: Pick<Task, 'id' | 'taskName' | 'editStatus' | 'checkStatus'>[]
  subTaskNum: number
  executorList: TaskUser[]
  hadExecutor: boolean
  checkerList: TaskUser[]
  /** The user is a full member of the task's owner, and so may manage it. */
  isOpeMember: boolean
  isExecutor: boolean
  isChecker: boolean
}

/** The level is a text here, and empty until one is chosen. */
export interface NewTask extends Omit<TaskContent, 'taskLevel'>, Partial<Owner> {
  taskLevel?: TaskLevel | `${TaskLevel}` | ''
  stageId?: Id
  contractId?: Id
  taskType?: TaskType
  isMain: boolean
}

export const getTask = call.get<{ id: Id }, Task>('/zanth-contract/app/task/getById/:id')
/** These two calls tell whether the user is the task's executor, or its checker. */
export const isTaskExecutor = call.post<{ id: Id }, boolean>('/zanth-contract/app/task/isExecutor/:id')
export const isTaskChecker = call.post<{ id: Id }, boolean>('/zanth-contract/app/task/isChecker/:id')
export const countOwnContractTasks = call.get<{ contractId: Id }, number>('/zanth-contract/app/task/taskCountByContract/:contractId')
export const countOwnGroupTasks = call.get<{ spaceType: SpaceType, opeId: Id }, number>('/zanth-contract/app/task/taskCountByOpe/:spaceType/:opeId')

/* The calls that answer a boolean have done nothing unless it is true. */

export const createTask = call.postNew<NewTask & { parentTaskId?: Id, executorList: ChosenUser[], checkerList: ChosenUser[], checkType?: CheckType }, boolean>(
  '/zanth-contract/app/task/insert',
)
export type TaskChange = Partial<TaskContent & Pick<Task, 'checkType' | 'progress'>>
export const updateTask = call.post<TaskChange & { id: Id }, boolean>('/zanth-contract/app/task/update')
export const deleteTask = call.postOnce<{ id: Id }, boolean>('/zanth-contract/app/task/delete')

export const UserType = { CHECKER: 0, EXECUTOR: 1 } as const
export type UserType = typeof UserType[keyof typeof UserType]
/** `userList` is the whole new list. */
export const changeTaskUsers = call.post<
  { businessId: Id, businessType?: BusinessType, contractId?: Id, userId?: Id, userType: UserType, checkType?: CheckType, userList: ChosenUser[] },
  boolean
>('/zanth-contract/app/stage-task-user/changeByGroup')

/* A contract's own tasks change only while it is being written. */

export const createContractTask = call.postNew<NewTask, boolean>('/zanth-contract/app/task/insertByContract')
export const updateContractTask = call.post<TaskContent & { id: Id }, boolean>('/zanth-contract/app/task/updateByContract')
export const deleteContractTask = call.post<{ id: Id }, boolean>('/zanth-contract/app/task/deleteByContract')
export const restoreContractTask = call.post<{ id: Id }, boolean>('/zanth-contract/app/task/undoDelete')
