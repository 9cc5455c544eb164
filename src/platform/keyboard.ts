import { readonly, ref } from 'vue'

const height = ref(0)
/** The height of the soft keyboard in px; 0 while it is closed. */
export const keyboardHeight = readonly(height)

/* Some systems shrink the window for the keyboard, others only the visual viewport. Comparing with the full height covers both. */
let fullHeight = innerHeight

function measure() {
  const seen = window.visualViewport?.height ?? innerHeight
  const isTyping = !!document.activeElement?.matches('input, textarea, [contenteditable]')
  if (!isTyping) fullHeight = seen
  height.value = Math.max(0, Math.round(fullHeight - seen))
  // Keeps the focused field above the keyboard.
  if (height.value) document.activeElement!.scrollIntoView({ block: 'nearest' })
}
(window.visualViewport ?? window).addEventListener('resize', measure)
