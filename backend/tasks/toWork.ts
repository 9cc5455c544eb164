/*
 * Builds the stages, tasks, people and check records that the app reads out of the stored rows,
 * and changes nothing on the way. toStage and toTask both start from toShared and ownerOf, then
 * add what is particular to each. The owner is worked out first because toUsers stamps it on every
 * person in the lists. toContractStages nests the pieces, tasks within stages, and leaves out the
 * reader.
 */
import type { CheckRecordGroup } from '@/api/acceptance'
import type { Owner, Stage } from '@/api/stage'
import { ExecuteStatus, isOver, TaskType, type Task, type TaskUser } from '@/api/task'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { Spaces } from '../spaces/spaces.ts'
import { pictureOf, signingName } from '../users/users.ts'
import { countDays } from './days.ts'
import type { Checker, StageRow, TaskRow, Work } from './records.ts'
import { isFullMember } from './rights.ts'
import { findChecker, roundOfVerdict } from './rounds.ts'
import { stagesOf, statusOfStage } from './stages.ts'
import { mainTasksOf, subTasksOf } from './tasks.ts'

/** Stages, tasks and their people as the app reads them. */

/** People carry a contract's tasks out under the names with which they have signed. */
export function toPerson({ world }: Api, userId: number): Pick<TaskUser, 'userId' | 'realName' | 'headImageUrl'> {
  // The id must belong to a stored user, as the row is used without a check for a missing one.
  const user = world.table('users').get(userId)!
  return { userId, realName: signingName(user), headImageUrl: pictureOf(user) }
}

/**
 * The work keeps only its node, so the space and its kind are looked up through that node.
 */
function ownerOf(api: Api, { nodeId }: Work): Owner {
  const { id, kind } = new Spaces(api).spaceOf(nodeId)
  return { spaceId: id, opeId: nodeId, spaceType: kind }
}

/**
 * Executors come in as bare ids, so their checkStatus stays undefined, while checkers bring their
 * own. The space given is that of the work, not one of the person's own.
 */
const toUsers = (api: Api, { opeId, spaceType }: Owner, people: (Partial<Checker> & { userId: number })[]): TaskUser[] =>
  people.map(({ userId, checkStatus }) => ({ id: userId, ...toPerson(api, userId), opeId, spaceType, checkStatus }))

function toShared(work: Work) {
  const { id, contractId, startTime, endTime, checkType, checkStatus, editStatus } = work
  const { all, passed } = countDays(startTime, endTime, work.overTime)
  return { id, contractId, startTime, endTime, checkType, checkStatus, round: roundOfVerdict(work), editStatus, executeDays: passed, totalDays: all }
}

/**
 * Only exactly 100 counts as done and only 0 as not started. The 99 that a rejection sets by
 * default in judgeTask therefore puts a finished task back under way.
 */
function statusOfProgress(progress: number): ExecuteStatus {
  if (progress === 100) return ExecuteStatus.DONE
  return progress ? ExecuteStatus.UNDER_WAY : ExecuteStatus.NOT_STARTED
}

/** Without a reader, as in a contract's module, nobody has a role in the task. */
export function toTask(api: Api, task: TaskRow, readerId = 0): Task {
  const { stageId, taskName, description, taskType, taskLevel, progress, parentId, executorIds } = task
  const owner = ownerOf(api, task)
  // A task without a start is counted from its own end, so that the span still has two dates. For
  // one that is over the count is 0, which also makes isOverdue false.
  const overdueDays = isOver(task) ? 0 : countDays(task.startTime ?? task.endTime, task.endTime).overdue
  const subTaskList = subTasksOf(api, task.id).map(({ id, taskName, editStatus, checkStatus }) => ({ id, taskName, editStatus, checkStatus }))
  return {
    ...toShared(task),
    ...owner,
    stageId,
    taskName,
    description,
    taskType,
    taskLevel,
    progress,
    executeStatus: statusOfProgress(progress),
    isOverdue: overdueDays > 0,
    overdueDays,
    isMain: !parentId,
    parentTaskId: parentId,
    parentTaskName: api.world.table('tasks').get(parentId)?.taskName,
    subTaskList,
    subTaskNum: subTaskList.length,
    executorList: toUsers(api, owner, executorIds.map(userId => ({ userId }))),
    hadExecutor: executorIds.length > 0,
    checkerList: toUsers(api, owner, task.checkers),
    isOpeMember: isFullMember(api, readerId, task.nodeId),
    isExecutor: executorIds.includes(readerId),
    isChecker: !!findChecker(task, readerId),
  }
}

export function toStage(api: Api, stage: StageRow, taskList: Task[]): Stage {
  const { stageName, checkStandard, checkers } = stage
  const owner = ownerOf(api, stage)
  return { ...toShared(stage), ...owner, stageName, checkStandard, stageStatus: statusOfStage(stage), userInfos: toUsers(api, owner, checkers), taskList }
}

/** A contract shows the tasks that it lays down itself. What party B has added since is no part of its text. */
export const toContractStages = (api: Api, contractId: number): Stage[] => stagesOf(api, contractId).map((stage) => {
  // Sub-tasks don't stand here by themselves. They appear in the subTaskList of their main task.
  const tasks = mainTasksOf(api, stage.id).filter(({ taskType }) => taskType === TaskType.CONTRACT)
  return toStage(api, stage, tasks.map(task => toTask(api, task)))
})

/** One group for each round, the latest first. */
export function toCheckRecords(api: Api, work: Work): CheckRecordGroup[] {
  const rounds: CheckRecordGroup[] = []
  for (const { workId: _, round, userId, time, ...verdict } of api.world.table('verdicts').filter(({ workId }) => workId === work.id)) {
    // The round number is the index, so verdicts of rounds 1, 1 and 2 give a hole at 0, then a
    // group of two, then a group of one.
    rounds[round] = [...rounds[round] ?? [], { ...verdict, ...toPerson(api, userId), createTime: formatTime(time) }]
  }
  // The filter drops the holes before the order is turned, so the example ends as round 2, then
  // round 1.
  return rounds.filter(Boolean).reverse()
}
