import { computed, ref, watch } from 'vue'
import { timeUntil, type Time } from '@/common/date'
import { loadSilently, usePage } from '@/platform/navigation'
import { useTimers } from './useTimers'

/** "120:00:00": the hours count on past a day. */
export function formatTimeLeft(milliseconds: number): string {
  const seconds = Math.floor(milliseconds / 1000)
  return [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60].map(count => String(count).padStart(2, '0')).join(':')
}

/**
 * Counts down to the end of a vote or a score. Only the back end ends a matter, so once the time is up `reload` runs every second,
 * while the page is shown, until `endTime` answers nothing because the matter no longer runs.
 */
export function useCountdown(endTime: () => Time, reload: () => Promise<unknown>) {
  const page = usePage()
  const { every, stop } = useTimers()
  const left = ref(0)
  let timer: number | undefined
  let isAsking = false

  async function tick() {
    left.value = timeUntil(endTime())
    if (left.value || isAsking || !page.isShown) return
    isAsking = true
    // A failed request is simply repeated by the next tick.
    await loadSilently(reload).catch(() => {})
    isAsking = false
  }

  watch(endTime, (time) => {
    stop(timer)
    left.value = timeUntil(time)
    if (time) timer = every(1000, tick)
  }, { immediate: true })

  return { left, text: computed(() => formatTimeLeft(left.value)) }
}
