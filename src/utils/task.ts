import { BusinessType } from '@/api/acceptance'
import { getContractBaseInfo, isInForce } from '@/api/contract'
import { EditStatus } from '@/api/stage'
import { getTask, isTaskChecker, isTaskExecutor, isWithExecutors, TaskType, type Task } from '@/api/task'
import type { Id } from '@/common/call'
import { isSame } from '@/common/isSame'
import { showToast } from '@/platform/feedback'
import { openLink, openPage, pageLink, renewTopPage, whileHere } from '@/platform/navigation'
import { contractStore } from '@/store/contractStore'

/** The ids that locate a task. */
export interface TaskPlace { id: Id, taskType?: number, contractId?: Id }

/** A yes or no in the query of a task page. */
export const QueryFlag = { YES: 1, NO: 2 } as const
export type QueryFlag = typeof QueryFlag[keyof typeof QueryFlag]
export const isYes = (flag?: Id): boolean => Number(flag) === QueryFlag.YES

/** Whether the contract was signed and is being changed. */
export const getReEdit = ({ signedFlag, sts }: { signedFlag?: string, sts?: string }): QueryFlag =>
  signedFlag === 'Y' && !isInForce(sts) ? QueryFlag.YES : QueryFlag.NO

interface Circumstances { isReEdit?: QueryFlag | `${QueryFlag}`, parentTaskName?: string, isReadonly?: boolean }

/** The one rule for the page that opens a task: the edit page while it can be worked on, else its details. */
export function linkToTask(task: Pick<Task, 'id' | 'editStatus' | 'checkStatus'>, { isReEdit, parentTaskName, isReadonly }: Circumstances = {}): string {
  const query = { taskId: task.id, businessType: BusinessType.TASK, parentTaskName }
  if (task.editStatus > EditStatus.SIGNED || isYes(isReEdit)) return pageLink('pages/task/pro/task-acceptance/task-details', { ...query, isReEdit })
  if (isWithExecutors(task) && !isReadonly) return pageLink('pages/task/pro/task-edit/task-edit', query)
  return pageLink('pages/task/pro/task-acceptance/task-details', query)
}

/** Opens a task of which only the ids are known. */
export async function openTask({ id, taskType, contractId }: TaskPlace): Promise<void> {
  const isOfContract = Number(taskType) !== TaskType.INTERNAL
  const [task, contract] = await whileHere(Promise.all([getTask({ id }), isOfContract ? getContractBaseInfo({ id: contractId! }) : undefined]))
  await openLink(linkToTask(task, { isReEdit: contract && getReEdit(contract) }))
}

/** The way from a notice or a to-do. Someone who has been taken off the task since, or whose task is deleted, is told so, and the list loads again. */
export async function openOwnTask(role: 'executor' | 'checker', place: TaskPlace): Promise<void> {
  const isTheirs = role === 'executor' ? isTaskExecutor : isTaskChecker
  if (await whileHere(isTheirs({ id: place.id }))) return openTask(place)
  showToast('任务已删除，或已不由您负责')
  renewTopPage()
}

export const openNewTask = (stageId: Id, taskType: TaskType) => openPage('pages/task/pro/add-task/add-task', { stageId, taskType })

/** A contract's own task gets group tasks as its sub-tasks. */
export const openNewSubTask = ({ id: parentTaskId, stageId, taskType }: Task) =>
  openPage('pages/task/pro/add-task/add-task', { stageId, taskType: taskType === TaskType.CONTRACT ? TaskType.GROUP : taskType, parentTaskId })

/** After a change of a contract's stages or tasks, has every party's view load them again. It does nothing unless that contract is the open one. */
export async function announceStages(contractId?: Id): Promise<void> {
  const module = contractStore.allModuleData.STAGES_TASKS?.contractModuleResp
  if (module && isSame(module.contractId, contractId)) await contractStore.announceChange(module)
}
