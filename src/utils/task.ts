import { getContractBaseInfo, isInForce } from '@/api/contract'
import { getTask, isTaskChecker, isTaskExecutor } from '@/api/task'
import { openPage, whileHere } from '@/platform/navigation'

type Id = number | string
/** The ids that locate a task. */
export interface TaskPlace { id: Id, taskType?: number, contractId?: Id }

/** Tasks of an internal group belong to no contract. */
const INTERNAL = 3

/** 1: the contract was signed and is being changed, 2: it isn't. */
export const getReEdit = ({ signedFlag, sts }: { signedFlag?: string, sts?: string }): 1 | 2 =>
  signedFlag === 'Y' && !isInForce(sts) ? 1 : 2

/** Opens a task's edit page or its details page, depending on its state. */
export async function openTask({ id, taskType, contractId }: TaskPlace): Promise<void> {
  const asksContract = Number(taskType) !== INTERNAL
  const [task, isReEdit] = await whileHere(Promise.all([getTask({ id }), asksContract ? getContractBaseInfo({ id: contractId! }).then(getReEdit) : undefined]))
  const query = { taskId: task.id, businessType: 1 }
  if (task.editStatus > 1 || isReEdit === 1) await openPage('pages/task/pro/task-acceptance/task-details', { ...query, isReEdit })
  else if ([0, 4].includes(task.checkStatus)) await openPage('pages/task/pro/task-edit/task-edit', query)
  else await openPage('pages/task/pro/task-acceptance/task-details', query)
}

/** The way from a notice or a to-do. It leads nowhere for someone who has been taken off the task since. */
export async function openOwnTask(role: 'executor' | 'checker', place: TaskPlace): Promise<void> {
  const isTheirs = role === 'executor' ? isTaskExecutor : isTaskChecker
  if (await whileHere(isTheirs({ id: place.id }))) await openTask(place)
}
