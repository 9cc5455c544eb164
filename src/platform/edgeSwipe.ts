import { handleBackKey } from './navigation'

/** A swipe in from the left edge goes back, as the back key does. */
const edge = 24
const distance = 70
let start: Touch | undefined

addEventListener('touchstart', ({ touches }) => {
  start = touches.length === 1 && touches[0]!.clientX < edge ? touches[0] : undefined
}, { passive: true })

addEventListener('touchend', ({ changedTouches: [end] }) => {
  if (!start || !end) return
  const across = end.clientX - start.clientX
  if (across > distance && across > 2 * Math.abs(end.clientY - start.clientY)) handleBackKey()
  start = undefined
}, { passive: true })
