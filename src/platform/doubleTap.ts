/**
 * The second tap of a double tap is meant for what the first has hit. What takes its place meanwhile lies under a cover for a moment,
 * and so does a button that has opened something, since a second tap would close that again.
 * A busy phone handles the second tap before it can draw the cover, and then the tap is dropped.
 */
import { shownCovers } from './navigation'

/** For so many milliseconds nobody can have seen what has just appeared. */
const pause = 350
/** How far apart the two taps of a finger can be, in pixels. */
const reach = 24
const cover = document.createElement('i')
cover.style.cssText = `position: fixed; z-index: 5000; padding: ${reach}px; margin: -${reach}px`
// A bubble closes at any touch beside it that reaches the document.
cover.addEventListener('touchstart', event => event.stopPropagation(), { passive: true })

const findHit = (element: Element | null) => element?.closest('a, button, label, input, textarea, [role]') ?? element

let first = { x: 0, y: 0, hit: null as Element | null, openCovers: 0 }
/** The first tap and those that have been dropped since. */
let taps = 0
let end = 0
const hasLedOn = ({ x, y, hit, openCovers }: typeof first) => shownCovers().length > openCovers || findHit(document.elementFromPoint(x, y)) !== hit

function dropIfSecond(event: MouseEvent): boolean {
  const { clientX, clientY, target, timeStamp } = event
  const isClose = Math.hypot(clientX - first.x, clientY - first.y) < reach
  const isSecond = target === cover || (timeStamp < end && isClose && hasLedOn(first))
  if (isSecond) {
    event.stopImmediatePropagation()
    event.preventDefault()
  }
  return isSecond
}

// A field that has just opened under the finger neither gets the focus nor loses it.
addEventListener('mousedown', dropIfSecond, { capture: true })

// By its click the tap has reached what it was meant for. Before, the cover could catch the tap itself.
addEventListener('click', (event) => {
  const { clientX: x, clientY: y, target, timeStamp, detail } = event
  // A key or the app itself clicks without a place.
  if (!detail) return
  const isSecond = dropIfSecond(event)
  taps = isSecond ? taps + 1 : 1
  if (isSecond) {
    // Whoever goes on tapping 返回 after the third time wants to get on. By other buttons he could pay for what he hasn't seen.
    if (taps < 3 || !first.hit?.matches('[aria-label=返回]')) end = Math.max(end, timeStamp + pause)
    return
  }

  const own = first = { x, y, hit: findHit(target as Element), openCovers: shownCovers().length }
  cover.remove()
  end = Infinity
  requestAnimationFrame(function look(now, start = now) {
    if (own !== first) return
    // What has changed is painted before the next frame begins, and only then the pause starts.
    if (cover.isConnected) end = Math.min(end, now + pause)
    else if (hasLedOn(own)) {
      // On a desktop fixed elements are placed in the app's column.
      Object.assign(cover.style, { left: `${x - document.body.getBoundingClientRect().left}px`, top: `${y}px` })
      document.body.append(cover)
    }
    else if (now > start + pause) end = now
    if (now < end) requestAnimationFrame(later => look(later, start))
    else cover.remove()
  })
}, { capture: true })
