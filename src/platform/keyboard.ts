import { readonly, ref } from 'vue'

const height = ref(0)
/** What the soft keyboard takes of the window, in px; 0 while it is closed. */
export const keyboardHeight = readonly(height)

/* Some systems shrink the window for it, others only what is seen of the window. Either way less is seen while somebody types. */
let fullHeight = innerHeight

function measure() {
  const seen = window.visualViewport?.height ?? innerHeight
  const isTyping = !!document.activeElement?.matches('input, textarea, [contenteditable]')
  if (!isTyping) fullHeight = seen
  height.value = Math.max(0, Math.round(fullHeight - seen))
  // What is being filled in stays in sight.
  if (height.value) document.activeElement!.scrollIntoView({ block: 'nearest' })
}
(window.visualViewport ?? window).addEventListener('resize', measure)
