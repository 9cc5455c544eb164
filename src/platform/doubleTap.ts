/** The second tap of a double tap is meant for what the first has hit. What takes its place meanwhile lies under a cover for a moment. */

const longestPause = 350
const cover = document.createElement('i')
cover.style.cssText = 'position: fixed; z-index: 5000; width: 48px; height: 48px; margin: -24px'

const findHit = (element: Element | null) => element?.closest('a, button, label, input, textarea, [role]') ?? element

let taps = 0
let end = 0

// By its click the tap has reached what it was meant for. Before, the cover could catch the tap itself.
addEventListener('click', ({ clientX, clientY, target, timeStamp, detail }) => {
  // A key or the app itself clicks without a place.
  if (!detail) return
  end = timeStamp + longestPause
  if (target === cover) return

  const own = ++taps
  const hit = findHit(target as Element)
  cover.remove()
  requestAnimationFrame(function look(now) {
    if (own !== taps) return
    if (now > end) return cover.remove()
    if (!cover.isConnected && findHit(document.elementFromPoint(clientX, clientY)) !== hit) {
      Object.assign(cover.style, { left: `${clientX}px`, top: `${clientY}px` })
      document.body.append(cover)
    }
    requestAnimationFrame(look)
  })
}, { capture: true })
