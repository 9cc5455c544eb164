import { onScopeDispose } from 'vue'
import { onShow, usePage } from '@/platform/navigation'

/** Timers that end with the component that started them. */
export function useTimers() {
  const running = new Set<number>()
  onScopeDispose(() => running.forEach(timer => clearInterval(timer)))

  function after(delay: number, run: () => void): number {
    const timer = window.setTimeout(() => {
      running.delete(timer)
      run()
    }, delay)
    running.add(timer)
    return timer
  }

  function every(interval: number, run: () => void): number {
    const timer = window.setInterval(run, interval)
    running.add(timer)
    return timer
  }

  function stop(timer: number | undefined): void {
    clearInterval(timer)
    running.delete(timer!)
  }

  return { after, every, stop }
}

/** Delays a step that leaves the page. If the page is covered by then, the step waits until it is shown again. */
export function useDelayedStep(): (delay: number, step: () => void) => void {
  const page = usePage()
  const { after } = useTimers()
  let waiting: (() => void) | undefined

  const take = () => {
    if (!page.isShown || !waiting) return
    const step = waiting
    waiting = undefined
    step()
  }
  onShow(take)

  return (delay, step) => after(delay, () => {
    waiting = step
    take()
  })
}
