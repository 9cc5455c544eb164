import { CheckStatus, CheckType } from '@/api/stage'
import {
  changeTaskUsers,
  createContractTask,
  createTask,
  deleteContractTask,
  deleteTask,
  getTask,
  isOver,
  isTaskChecker,
  isTaskExecutor,
  restoreContractTask,
  TaskLevel,
  TaskType,
  updateContractTask,
  updateTask,
  UserType,
  type TaskContent,
} from '@/api/task'
import { getEditableContract } from '../contracts/contracts.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read, readInput } from '../core/read.ts'
import { checkSpan } from './days.ts'
import { amend, markDeleted, mustNotBeDeleted, unmarkDeleted, wasNeverSigned } from './marks.ts'
import { checkers, idsOf, people, span } from './readers.ts'
import type { StageRow, TaskRow } from './records.ts'
import { getManagedTask, getVisibleStage, getVisibleTask, mustBeExecutor, mustBeOnExecutingSide, mustBeRunning, mustPlanForGroup } from './rights.ts'
import { findChecker } from './rounds.ts'
import { addContractTask, addTask, removeTask, setProgress, setStaff, subTasksOf } from './tasks.ts'
import { toTask } from './toWork.ts'

const checkType = read.optional(read.oneOf(CheckType))
/** A field without a reader would be dropped. */
const content = {
  taskName: read.text(50).trim().min(1, '请输入任务名称'),
  description: read.text(1000),
  taskLevel: read.optional(read.oneOf(TaskLevel)),
  ...span,
} satisfies Record<keyof TaskContent, unknown>

/** Tasks that are being carried out. */
export function taskCalls(api: Api): void {
  const tasks = api.world.table('tasks')

  api.answer(getTask, { id: read.id }, (user, { id }) => toTask(api, getVisibleTask(api, user.id, id), user.id))
  api.answer(isTaskExecutor, { id: read.id }, (user, { id }) => !!tasks.get(id)?.executorIds.includes(user.id))
  api.answer(isTaskChecker, { id: read.id }, (user, { id }) => {
    const task = tasks.get(id)
    return !!task && !!findChecker(task, user.id)
  })

  const newTask = { ...content, stageId: read.id, parentTaskId: read.optional(read.id), executorList: people, checkerList: checkers, checkType }
  api.answer(createTask, newTask, (user, { stageId, parentTaskId, executorList, checkerList, checkType, ...fields }) => {
    const parent = parentTaskId ? getManagedTask(api, user.id, parentTaskId) : undefined
    const stage = getVisibleStage(api, user.id, parent?.stageId ?? stageId)
    mustBeRunning(api, stage)
    if (stage.contractId) mustBeOnExecutingSide(api, user.id, stage)
    else mustPlanForGroup(api, user.id, stage.nodeId)
    addTask(api, stage, fields, { executorIds: idsOf(executorList), checkerIds: idsOf(checkerList), checkType }, parent)
    return true
  })

  const change = { id: read.id, ...read.object(content).partial().shape, checkType, progress: read.optional(read.integer(0, 100)) }
  api.answer(updateTask, change, (user, { id, progress, checkType, ...fields }) => {
    const task = getManagedTask(api, user.id, id)
    const given = Object.entries(fields).filter(([, value]) => value !== undefined)
    if (given.length && task.taskType === TaskType.CONTRACT) throw new Refusal('合约任务只能通过改约修改')
    if (progress !== undefined) mustBeExecutor(task, user.id)
    checkSpan(fields)

    Object.assign(task, Object.fromEntries(given))
    setStaff(api, task, { checkType })
    if (progress !== undefined) setProgress(api, task, user.id, progress)
    return true
  })

  const newPeople = { businessId: read.id, userType: read.oneOf(UserType), userList: people, checkType }
  api.answer(changeTaskUsers, newPeople, (user, { businessId, userType, userList, checkType }) => {
    const task = getManagedTask(api, user.id, businessId)
    setStaff(api, task, userType === UserType.EXECUTOR ? { executorIds: idsOf(userList) } : { checkerIds: idsOf(readInput(checkers, userList)), checkType })
    return true
  })

  api.answer(deleteTask, { id: read.id }, (user, { id }) => {
    const task = getManagedTask(api, user.id, id)
    if (task.taskType === TaskType.CONTRACT) throw new Refusal('合约任务只能通过改约删除')
    const isUnchecked = [task, ...subTasksOf(api, id)].every(({ checkStatus }) => checkStatus === CheckStatus.NOT_BEGUN)
    if (!isUnchecked) throw new Refusal('任务或其子任务已开始验收，无法删除')
    removeTask(api, task)
    return true
  })
}

/** The tasks that a contract lays down, while it is being written or amended. */
export function contractTaskCalls(api: Api): void {
  function getDraftStage(userId: number, id: number): StageRow {
    const stage = getVisibleStage(api, userId, id)
    if (!stage.contractId) throw new Refusal('该阶段不属于合约')
    getEditableContract(api, userId, stage.contractId)
    if (stage.checkStatus === CheckStatus.PASSED) throw new Refusal('该阶段已验收，任务不可变更')
    mustNotBeDeleted(stage)
    return stage
  }

  function getDraftTask(userId: number, id: number): TaskRow {
    const task = getVisibleTask(api, userId, id)
    if (task.taskType !== TaskType.CONTRACT) throw new Refusal('该任务不是合约任务')
    getDraftStage(userId, task.stageId)
    if (isOver(task)) throw new Refusal('该任务已验收，不可变更')
    return task
  }

  api.answer(createContractTask, { stageId: read.id, ...content }, (user, { stageId, ...fields }) => {
    addContractTask(api, getDraftStage(user.id, stageId), fields)
    return true
  })

  api.answer(updateContractTask, { id: read.id, ...content }, (user, { id, ...fields }) => {
    const task = getDraftTask(user.id, id)
    mustNotBeDeleted(task)
    checkSpan(fields)
    amend(task, fields)
    return true
  })

  api.answer(deleteContractTask, { id: read.id }, (user, { id }) => {
    const task = getDraftTask(user.id, id)
    if (wasNeverSigned(task)) removeTask(api, task)
    else markDeleted(task)
    return true
  })

  api.answer(restoreContractTask, { id: read.id }, (user, { id }) => {
    unmarkDeleted(getDraftTask(user.id, id))
    return true
  })
}
