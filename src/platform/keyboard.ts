/* Some systems shrink the window for the keyboard, others only the visual viewport. Comparing with the full height covers both. */
let fullHeight = innerHeight

function measure() {
  const seen = window.visualViewport?.height ?? innerHeight
  const isTyping = !!document.activeElement?.matches('input, textarea, [contenteditable]')
  if (!isTyping) fullHeight = seen
  // Keeps the focused field above the keyboard.
  if (fullHeight - seen >= 1) document.activeElement!.scrollIntoView({ block: 'nearest' })
}
(window.visualViewport ?? window).addEventListener('resize', measure)

export {}
