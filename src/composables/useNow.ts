import { onScopeDispose, readonly, ref } from 'vue'

const now = ref(Date.now())
let readers = 0
let timer: number | undefined

let scrolledAt = -Infinity
addEventListener('scroll', () => { scrolledAt = performance.now() }, { capture: true, passive: true })

/** Nobody reads the seconds of a moving list, and redrawing them would make it stutter. */
function tick() {
  if (performance.now() - scrolledAt > 100) now.value = Date.now()
}

/** The time in milliseconds, moved on each second. All readers share one timer, which runs only while there are any. */
export function useNow() {
  if (readers++ === 0) {
    now.value = Date.now()
    timer = window.setInterval(tick, 1000)
  }
  onScopeDispose(() => {
    if (--readers === 0) clearInterval(timer)
  })
  return readonly(now)
}
