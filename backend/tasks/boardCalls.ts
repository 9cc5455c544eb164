/*
 * Answers the boards: the stages of a contract or a task group with their main tasks, the number
 * of tasks that are the user's own, and one stage by itself. The right to see is checked while the
 * stages are looked up, before a task is read. The list and the counts share findStages and isOwn,
 * so both mean the same by an own task.
 */
import { ANY_TASK, CheckStatus, findContractStages, findGroupStages, getStage, TaskFilter } from '@/api/stage'
import { countOwnContractTasks, countOwnGroupTasks, ExecuteStatus, isWithExecutors, TaskType, type Task } from '@/api/task'
import { getVisibleContract } from '../contracts/contracts.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { getGroupNode } from './groups.ts'
import type { StageRow, TaskRow } from './records.ts'
import { getVisibleStage, mustSeeGroupsOf } from './rights.ts'
import { stagesOf, stagesOfGroup } from './stages.ts'
import { mainTasksOf, subTasksOf } from './tasks.ts'
import { toStage, toTask } from './toWork.ts'

/**
 * Once a task has left its executors it matches none of the execute states, whatever its
 * executeStatus still says.
 */
const executed = (status: ExecuteStatus) => (task: Task) => isWithExecutors(task) && task.executeStatus === status
const checked = (status: CheckStatus) => (task: Task) => task.checkStatus === status

/** A filter finds the tasks whose row shows that state. */
const statusTests: Record<TaskFilter, (task: Task) => boolean> = {
  [TaskFilter.NOT_STARTED]: executed(ExecuteStatus.NOT_STARTED),
  [TaskFilter.UNDER_WAY]: executed(ExecuteStatus.UNDER_WAY),
  [TaskFilter.DONE]: executed(ExecuteStatus.DONE),
  [TaskFilter.OVERDUE]: task => task.isOverdue,
  [TaskFilter.CHECKING]: checked(CheckStatus.CHECKING),
  [TaskFilter.PASSED]: checked(CheckStatus.PASSED),
  [TaskFilter.FAILED]: checked(CheckStatus.FAILED),
}

/**
 * ANY_TASK and a missing value both come out as undefined, so the handler has one way to recognise
 * that nothing is filtered.
 */
const filterOf = <Code extends number | string>(codes: Record<string, Code>) =>
  read.optional(read.oneOf([...Object.values(codes), ANY_TASK])).transform(code => code === ANY_TASK ? undefined : code as Code | undefined)

/** Stages with their tasks, for the boards. */
export function boardCalls(api: Api): void {
  // contractId goes first if both ids are given. Without it, opeId has to name a task group, or
  // getGroupNode refuses.
  function findStages(userId: number, { contractId, opeId }: { contractId?: number, opeId?: number }): StageRow[] {
    if (contractId) return stagesOf(api, getVisibleContract(api, userId, contractId).id)
    const group = getGroupNode(api, opeId)
    mustSeeGroupsOf(api, userId, group.spaceId)
    return stagesOfGroup(api, group.id)
  }

  /** A board lists main tasks only, so one counts as the user's also when he carries out one of its sub-tasks. */
  const isOwn = (userId: number) => (task: TaskRow) => [task, ...subTasksOf(api, task.id)].some(({ executorIds }) => executorIds.includes(userId))

  const query = {
    contractId: read.optional(read.id),
    opeId: read.optional(read.id),
    taskType: filterOf(TaskType),
    taskStatus: filterOf(TaskFilter),
    isExecutor: read.optional(read.boolean),
  }
  // Both calls get the same query and the same handler, so the ids sent, not the call, decide
  // whether contract or group stages come back.
  for (const find of [findGroupStages, findContractStages]) {
    api.answer(find, query, (user, { taskType, taskStatus, isExecutor, ...place }) => {
      // Every task of a group is internal, so naming that type narrows nothing.
      const wantedType = place.contractId && taskType
      // Type and executor are tested on the stored row, which spares toTask the rows that drop
      // out. The state has to wait until after toTask, since statusTests takes the converted task.
      const findTasks = (stage: StageRow) => mainTasksOf(api, stage.id)
        .filter(task => (!wantedType || task.taskType === wantedType) && (!isExecutor || isOwn(user.id)(task)))
        .map(task => toTask(api, task, user.id))
        .filter(task => !taskStatus || statusTests[taskStatus](task))
      const stages = findStages(user.id, place).map(stage => toStage(api, stage, findTasks(stage)))
      // A filter also hides the stages it leaves without tasks; with no filter, empty stages stay
      // on the board. A taskType sent for a group doesn't count as a filter here, because
      // wantedType is then undefined.
      return wantedType || taskStatus || isExecutor ? stages.filter(({ taskList }) => taskList.length) : stages
    })
  }

  // Someone who carries out two sub-tasks of one main task gets 1, not 2, since only main tasks
  // are counted.
  const countOwn = (userId: number, stages: StageRow[]) => stages.flatMap(({ id }) => mainTasksOf(api, id)).filter(isOwn(userId)).length
  api.answer(countOwnContractTasks, { contractId: read.id }, (user, place) => countOwn(user.id, findStages(user.id, place)))
  api.answer(countOwnGroupTasks, { opeId: read.id }, (user, place) => countOwn(user.id, findStages(user.id, place)))

  api.answer(getStage, { id: read.id }, (user, { id }) =>
    toStage(api, getVisibleStage(api, user.id, id), mainTasksOf(api, id).map(task => toTask(api, task, user.id))))
}
