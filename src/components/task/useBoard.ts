import { reactive, watch } from 'vue'
import { ANY_TASK, TaskFilter, type Stage } from '@/api/stage'
import { TaskType } from '@/api/task'
import { useRecord } from '@/composables/useRecord'
import { onShow } from '@/platform/navigation'
import { taskTypeNames } from './taskLooks'

export const statusOptions = [
  { label: '全部状态', value: ANY_TASK },
  { label: '未开始', value: TaskFilter.NOT_STARTED },
  { label: '执行中', value: TaskFilter.UNDER_WAY },
  { label: '已完成', value: TaskFilter.DONE },
  { label: '逾期', value: TaskFilter.OVERDUE },
  { label: '验收中', value: TaskFilter.CHECKING },
  { label: '验收通过', value: TaskFilter.PASSED },
  { label: '验收不通过', value: TaskFilter.FAILED },
]
export const typeOptions = [
  { label: '全部类别', value: ANY_TASK },
  ...[TaskType.CONTRACT, TaskType.GROUP].map(type => ({ label: taskTypeNames[type], value: String(type) })),
]

export interface BoardFilter { isExecutor: boolean, taskType: string, taskStatus: string }

/** The stages of a board under its filter, and the number of the user's own tasks. Both are loaded whenever the page shows. */
export function useBoard(findStages: (filter: BoardFilter) => Promise<Stage[] | null>, countOwn: () => Promise<number>) {
  const filter = reactive<BoardFilter>({ isExecutor: false, taskType: '', taskStatus: '' })
  const { record, failed, reload, frame } = useRecord(async () => {
    const isFiltered = Object.values(filter).some(value => value && value !== ANY_TASK)
    const [stages, ownCount] = await Promise.all([findStages({ ...filter }), countOwn()])
    return { stages: stages ?? [], ownCount, isFiltered }
  })

  watch(filter, async () => {
    await reload()
    // The stages of the former filter must not pass for those of the new one.
    if (failed.value) record.value = undefined
  })
  onShow(reload)

  return { filter, board: record, reload, frame }
}
