import { ref } from 'vue'
import { showToast } from './feedback'

/** Android's back key closes the keyboard and leaves the focus in the field. */
export const isKeyboardOpen = ref(false)

/* Some systems shrink the window for the keyboard, others only the visual viewport. Comparing with the full height covers both. */
let fullHeight = innerHeight
let last = { width: innerWidth, seen: innerHeight }

function measure() {
  const viewport = window.visualViewport
  // Whoever zooms in sees less of the page, but not for a keyboard.
  const seen = viewport ? Math.round(viewport.height * viewport.scale) : innerHeight
  const widening = innerWidth - last.width
  // A tablet that is turned while somebody types gets as much lower as it gets wider. A window that only makes room for another app's keeps its height.
  if (widening * (seen - last.seen) < 0) fullHeight -= widening
  last = { width: innerWidth, seen }
  const isTyping = !!document.activeElement?.matches('input, textarea, [contenteditable]')
  if (!isTyping) fullHeight = seen
  isKeyboardOpen.value = fullHeight - seen >= 1
  // Keeps the focused field above the keyboard.
  if (isKeyboardOpen.value) document.activeElement!.scrollIntoView({ block: 'nearest' })
}
(window.visualViewport ?? window).addEventListener('resize', measure)

/** Takes the focus from the field that has it. On an iPhone a tap on a button leaves it there, so the field would get no blur event. */
export const endTyping = (): void => (document.activeElement as HTMLElement | null)?.blur()

export const tellCut = (limit: number): void => showToast(`最多${limit}个字符，超出的内容未能填入`)

/** The browser cuts what is pasted at the field's limit, and tells nobody. Many keyboards paste by themselves, which counts as typing. */
addEventListener('beforeinput', ({ target, data, isComposing }) => {
  const { maxLength, value, selectionStart, selectionEnd } = target as HTMLTextAreaElement
  if (!data || data.length < 2 || isComposing || !(maxLength > 0)) return
  const room = maxLength - value.length + selectionEnd - selectionStart
  if (data.replaceAll('\r\n', '\n').trimEnd().length > room) tellCut(maxLength)
})
