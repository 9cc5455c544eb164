import { computed } from 'vue'
import { getTodoStatistics } from '@/api/todo'
import type { Id } from '@/common/call'
import { useRecord } from '@/composables/useRecord'

/** How many overdue to-dos can still be handled. A failed load keeps the last number. */
export function useOverdueCount(spaceId: Id | null) {
  const { record, reload } = useRecord(() => getTodoStatistics({ spaceId }))
  return { expTaskNum: computed(() => record.value?.expTaskNum ?? 0), loadCount: reload }
}
