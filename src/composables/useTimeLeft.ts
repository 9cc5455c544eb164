import { computed, watch } from 'vue'
import { useNow } from './useNow'

/**
 * Counts a number of milliseconds down to 0 by the second. Vant's count-down works in every frame,
 * also on a covered page, which would keep the phone's processor awake for as long as a vote runs.
 */
export function useTimeLeft(time: () => number, finish: () => void) {
  const now = useNow()
  const end = computed(() => Date.now() + time())
  const left = computed(() => Math.min(time(), Math.max(0, end.value - now.value)))
  watch(left, () => { if (time() && !left.value) finish() })
  return left
}
