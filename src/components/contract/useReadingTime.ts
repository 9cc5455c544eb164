import { ref, watch, type Ref } from 'vue'
import { useTimers } from '@/composables/useTimers'

/** The seconds that are left for reading something before it can be confirmed. They pass once, and only while it is in sight. */
export function useReadingTime(isInSight: () => boolean): Ref<number> {
  const secondsLeft = ref(5)
  const { after, stop } = useTimers()
  watch(() => isInSight() && secondsLeft.value, (left, _, onCleanup) => {
    if (!left) return
    const timer = after(1000, () => secondsLeft.value--)
    onCleanup(() => stop(timer))
  }, { immediate: true })
  return secondsLeft
}
