import { computed } from 'vue'
import { getDiscussionScore, ToolStatus } from '@/api/discussionTool'
import type { Id } from '@/common/call'
import { useCountdown } from '@/composables/useCountdown'
import { useRecord } from '@/composables/useRecord'

/** A discussion's score with its count-down. It has ended only when the back end says so, whatever the phone's clock shows. */
export function useRating(id: Id) {
  const { record: rating, reload, frame } = useRecord(() => getDiscussionScore({ id }))
  const isRunning = computed(() => rating.value?.scoreStatus === ToolStatus.RUNNING)
  const { left: remaining } = useCountdown(() => isRunning.value ? rating.value!.overTime : undefined, reload)
  return { rating, reload, frame, isRunning, remaining }
}
