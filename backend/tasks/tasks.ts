import type { Judgement } from '@/api/acceptance'
import { BusinessStatus } from '@/api/notice'
import { CheckStatus, CheckType, EditStatus } from '@/api/stage'
import { TaskType, type TaskContent } from '@/api/task'
import { RecordType } from '@/api/taskWork'
import { formatDate } from '@/common/date'
import { getContract } from '../contracts/contracts.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { endMatter, settleMatter } from '../notices/notices.ts'
import { checkSpan } from './days.ts'
import { markOfNew } from './marks.ts'
import type { Checker, FileRow, StageRow, TaskRow } from './records.ts'
import { isFullMember, mustBeWithExecutors } from './rights.ts'
import { checkJudgement, findChecker, forgetVerdicts, notChecked, openRound, recordVerdict, toCheckers } from './rounds.ts'
import { alignTodos } from './taskTodos.ts'

/** A task from its creation to its acceptance. The callers have checked who asks. */

export interface Staff { executorIds?: number[], checkerIds?: number[], checkType?: CheckType }

export const mainTasksOf = ({ world }: Api, stageId: number): TaskRow[] => world.table('tasks').filter(task => task.stageId === stageId && !task.parentId)
export const subTasksOf = ({ world }: Api, taskId: number): TaskRow[] => world.table('tasks').filter(({ parentId }) => parentId === taskId)

function store({ world }: Api, stage: StageRow, fields: TaskContent & Pick<TaskRow, 'taskType' | 'editStatus' | 'parentId'>): TaskRow {
  // In a contract's stage party B may set tasks of its own at any time, also after the acceptance.
  if (stage.checkStatus === CheckStatus.PASSED && fields.taskType !== TaskType.GROUP) throw new Refusal('该阶段已验收通过，无法新建任务')
  checkSpan(fields)
  const { id: stageId, contractId, nodeId } = stage
  return world.table('tasks').add({ ...fields, ...notChecked(), stageId, contractId, nodeId, progress: 0, executorIds: [] })
}

/** A task that the contract itself lays down. It gets its people after the signature. */
export const addContractTask = (api: Api, stage: StageRow, content: TaskContent): TaskRow =>
  store(api, stage, { ...content, taskType: TaskType.CONTRACT, editStatus: markOfNew(getContract(api, stage.contractId!)) })

function checkStaff(api: Api, nodeId: number, { executorIds = [], checkerIds = [] }: Staff) {
  if (![...executorIds, ...checkerIds].every(userId => isFullMember(api, userId, nodeId))) throw new Refusal('只能选择任务所属单元的正式成员')
}

/** A group task or an internal one, by the stage that it stands in. */
export function addTask(api: Api, stage: StageRow, content: TaskContent, staff: Staff, parent?: TaskRow): TaskRow {
  if (parent?.parentId) throw new Refusal('子任务下不能再添加子任务')
  checkStaff(api, stage.nodeId, staff)
  const taskType = stage.contractId ? TaskType.GROUP : TaskType.INTERNAL
  const task = store(api, stage, { ...content, taskType, editStatus: EditStatus.SIGNED, parentId: parent?.id })
  setStaff(api, task, staff)
  return task
}

/** A mode that doesn't suit the number of checkers gives way to the usual one for that number. */
function fitMode(wanted: CheckType, checkerCount: number): CheckType {
  if (!checkerCount || wanted === CheckType.ANY) return wanted
  return checkerCount === 1 ? CheckType.SINGLE : CheckType.ALL
}

/** What is left out stays as it is. */
export function setStaff(api: Api, task: TaskRow, staff: Staff): void {
  checkStaff(api, task.nodeId, staff)
  task.executorIds = staff.executorIds ?? task.executorIds
  if (staff.checkerIds) task.checkers = toCheckers(staff.checkerIds, task.checkers)
  task.checkType = fitMode(staff.checkType ?? task.checkType, task.checkers.length)
  alignTodos(api, task)
}

export function addRecord({ world }: Api, task: TaskRow, userId: number, recordType: RecordType, recordContent: string): void {
  world.table('taskRecords').add({ taskId: task.id, userId, recordType, recordContent, time: Date.now() })
}

export function setProgress(api: Api, task: TaskRow, userId: number, progress: number): void {
  if (progress === task.progress) return
  task.progress = progress
  addRecord(api, task, userId, RecordType.PROGRESS, `将任务完成度设置为${progress}%`)
  if (progress === 100) settleMatter(api, task.id, { code: 'TSEXP' })
  alignTodos(api, task)
}

export function attachFile(api: Api, task: TaskRow, userId: number, fileName: string, fileUrl: string): FileRow {
  addRecord(api, task, userId, RecordType.FILE_UPLOADED, fileName)
  return api.world.table('taskFiles').add({ taskId: task.id, fileName, fileUrl })
}

function getChecker(task: TaskRow, userId: number): Checker {
  const checker = findChecker(task, userId)
  if (!checker) throw new Refusal('你不是当前任务的验收人')
  return checker
}

/** Two checkers may start at the same moment. The second joins the running round. */
export function startAcceptance(task: TaskRow, userId: number): void {
  getChecker(task, userId)
  if (task.checkStatus === CheckStatus.CHECKING) return
  mustBeWithExecutors(task)
  if (task.progress < 100) throw new Refusal('任务未完成，无法验收')
  openRound(task)
}

function checkNewEnd({ world }: Api, { stageId, startTime }: TaskRow, endTime: string) {
  const stageEnd = world.table('stages').get(stageId)!.endTime
  if (stageEnd && formatDate(endTime) > formatDate(stageEnd)) throw new Refusal('任务结束时间不得晚于阶段的结束时间')
  if (startTime) checkSpan({ startTime, endTime })
}

/** What a rejection sends the task back with. Other verdicts ignore it, and a contract's own task keeps its end. */
export interface Return { updateProgress?: number, updateEndTime?: string }

export function judgeTask(api: Api, task: TaskRow, userId: number, judgement: Judgement, { updateProgress = 99, updateEndTime }: Return = {}): void {
  const checker = getChecker(task, userId)
  const isRejected = judgement.checkStatus === CheckStatus.REJECTED
  const newEnd = isRejected && task.taskType !== TaskType.CONTRACT && updateEndTime
  checkJudgement(judgement)
  if (newEnd) checkNewEnd(api, task, newEnd)

  recordVerdict(api, task, checker, judgement, isRejected ? updateProgress : undefined)
  if (isRejected) task.progress = updateProgress
  if (newEnd) task.endTime = newEnd
  settleMatter(api, task.id, { userId, code: 'TSIVP', answer: judgement.checkStatus === CheckStatus.PASSED ? BusinessStatus.AGREED : BusinessStatus.REFUSED })
  alignTodos(api, task)
}

/** Its sub-tasks, records, files and open to-dos go with it. */
export function removeTask(api: Api, task: TaskRow): void {
  const { world } = api
  for (const subTask of subTasksOf(api, task.id)) removeTask(api, subTask)
  for (const table of [world.table('taskRecords'), world.table('taskFiles')]) {
    for (const { id, taskId } of table.all()) if (taskId === task.id) table.remove(id)
  }
  forgetVerdicts(api, task)
  endMatter(api, task.id)
  world.table('tasks').remove(task.id)
}
