import { useTimers } from './useTimers'

const holdTime = 450
/** A finger that moves further than this many px is scrolling. */
const tolerance = 10

/** The listeners for an element that reacts to being held, or to a right click: `<div v-on="useLongPress(open)">`. */
export function useLongPress(onHold: () => void) {
  const { after, stop } = useTimers()
  let timer: number | undefined
  let start = { x: 0, y: 0 }
  const release = () => stop(timer)

  return {
    pointerdown({ clientX, clientY }: PointerEvent) {
      release()
      start = { x: clientX, y: clientY }
      timer = after(holdTime, onHold)
    },
    pointermove({ clientX, clientY }: PointerEvent) {
      if (Math.hypot(clientX - start.x, clientY - start.y) > tolerance) release()
    },
    pointerup: release,
    pointerleave: release,
    pointercancel: release,
    contextmenu(event: Event) {
      event.preventDefault()
      release()
      onHold()
    },
  }
}
