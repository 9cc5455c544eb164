/** A swipe in from the left edge goes back, as the back key does. */
import { handleBackKey } from './navigation'

/** Where the swipe must begin, and how far it must go, in px. */
const edgeWidth = 24
const distance = 70
let start: Touch | undefined

addEventListener('touchstart', ({ touches }) => {
  start = touches.length === 1 && touches[0]!.clientX < edgeWidth ? touches[0] : undefined
}, { passive: true })

addEventListener('touchend', ({ changedTouches: [end] }) => {
  if (!start || !end) return
  const across = end.clientX - start.clientX
  if (across > distance && across > 2 * Math.abs(end.clientY - start.clientY)) handleBackKey()
  start = undefined
}, { passive: true })
