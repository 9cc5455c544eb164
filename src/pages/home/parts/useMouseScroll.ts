import { watch, type Ref } from 'vue'

/** A drag of this many px turns to the next card. */
const turnDistance = 40
const glideTime = 600

/** Lets a mouse drag a strip of cards that snap to its centre, as a finger does by itself. */
export function useMouseScroll(strip: Readonly<Ref<HTMLElement | null>>): void {
  watch(strip, element => element?.addEventListener('pointerdown', (down) => {
    if (down.pointerType === 'mouse' && down.button === 0) followDrag(element, down.clientX)
  }))
}

function followDrag(strip: HTMLElement, startX: number) {
  const startLeft = strip.scrollLeft
  const drag = new AbortController()
  const { signal } = drag

  addEventListener('pointermove', ({ clientX }) => {
    // Snapping would pull the strip back after every step.
    strip.style.scrollSnapType = 'none'
    strip.scrollLeft = startLeft + startX - clientX
  }, { signal })

  addEventListener('pointerup', ({ clientX }) => {
    drag.abort()
    const distance = startX - clientX
    const cardWidth = strip.scrollWidth / strip.children.length
    const turns = Math.abs(distance) < turnDistance ? 0 : Math.sign(distance) * Math.ceil(Math.abs(distance) / cardWidth)
    const card = Math.min(Math.max(0, Math.round(startLeft / cardWidth) + turns), strip.children.length - 1)
    strip.children[card]?.scrollIntoView({ inline: 'center', block: 'nearest', behavior: 'smooth' })
    setTimeout(() => { if (!strip.matches(':active')) strip.style.scrollSnapType = '' }, glideTime)
  }, { signal })
}
