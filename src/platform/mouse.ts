/** Without a touch screen, a drag with the mouse counts as a swipe. */
import '@vant/touch-emulator'

const dragDistance = 10
let start: MouseEvent | undefined

addEventListener('mousedown', (event) => { start = event }, { capture: true })

// A finger's swipe is no tap, but a browser ends every drag of the mouse with a click.
addEventListener('click', (event) => {
  const isByMouse = event.detail > 0
  if (isByMouse && start && Math.hypot(event.clientX - start.clientX, event.clientY - start.clientY) > dragDistance) event.stopPropagation()
}, { capture: true })

// The browser's own dragging of a picture would break the swipe off.
addEventListener('dragstart', (event) => {
  if (event.target instanceof HTMLImageElement) event.preventDefault()
})
