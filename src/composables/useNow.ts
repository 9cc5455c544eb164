import { onScopeDispose, readonly, ref } from 'vue'

const now = ref(Date.now())
let readers = 0
let timer: number | undefined

/** The time in milliseconds, moved on each second. All readers share one timer, which runs only while there are any. */
export function useNow() {
  if (readers++ === 0) {
    now.value = Date.now()
    timer = window.setInterval(() => { now.value = Date.now() }, 1000)
  }
  onScopeDispose(() => {
    if (--readers === 0) clearInterval(timer)
  })
  return readonly(now)
}
