import { computed } from 'vue'
import { BusinessType, getCheckRecords } from '@/api/acceptance'
import { getTask, type Task } from '@/api/task'
import { commentOnTask, getExecuteRecords, getTaskFiles, RecordType } from '@/api/taskWork'
import { getUserId } from '@/common/login'
import { useAction } from '@/composables/useAction'
import { useRecord } from '@/composables/useRecord'
import { openLink, useQuery, whileHere } from '@/platform/navigation'
import { leavePage } from '@/utils/leavePage'
import { linkToTask } from '@/utils/task'

/** What the details page and the edit page of a task share. A page keeps its one task; a parent or a sub-task takes the page's place. */
export function useTaskPage() {
  const { taskId, isReEdit, parentTaskName } = useQuery<'pages/task/pro/task-acceptance/task-details'>()
  const business = { businessId: taskId, businessType: BusinessType.TASK }

  const { record, reload, frame } = useRecord(async () => {
    const task = await getTask({ id: taskId })
    const [checkRecords, files, executeRecords] = await Promise.all([getCheckRecords(business), getTaskFiles({ taskId }), getExecuteRecords({ taskId })])
    return {
      task: { ...task, parentTaskName: parentTaskName || task.parentTaskName },
      checkRecords: checkRecords ?? [],
      files: files ?? [],
      executeRecords: executeRecords ?? [],
    }
  })
  const task = computed(() => record.value?.task)

  /** Awaits a change and shows its result. False tells a sheet to stay open. */
  async function apply(change: Promise<boolean>): Promise<boolean> {
    if (!await change) return false
    await reload()
    return true
  }

  const comment = (recordContent: string) => apply(commentOnTask({ ...business, recordType: RecordType.COMMENT, recordContent, userId: getUserId() }))
  const openSubTask = (subTask: Task['subTaskList'][number]) => openLink(linkToTask(subTask, { isReEdit, parentTaskName: task.value!.taskName }), 'replace')

  /** The arrow leads from a sub-task to its parent, if that can be loaded. */
  const back = useAction(async () => {
    const id = task.value?.parentTaskId
    const parent = id && await whileHere(getTask({ id }).catch(() => undefined))
    if (parent) await openLink(linkToTask(parent, { isReEdit }), 'replace')
    else leavePage()
  })

  return { task, reload, frame, apply, comment, openSubTask, back }
}
