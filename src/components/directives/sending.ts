import type { Directive } from 'vue'
import { endTyping } from '@/platform/keyboard'

/** Stands on what can still be tapped in a form that is being sent, such as the cross of a picture that the form waits for. */
const OPEN = '[data-open-while-sending]'

/** Makes an element and all in it inert, except what stays open. */
function shut(element: Element, shutElements: Element[]) {
  if (element.matches(OPEN) || element.hasAttribute('inert')) return
  if (element.querySelector(OPEN)) return void [...element.children].forEach(child => shut(child, shutElements))
  element.toggleAttribute('inert', true)
  shutElements.push(element)
}

const openers = new WeakMap<Element, () => void>()

function follow(form: HTMLElement, isSending: boolean) {
  if (isSending === openers.has(form)) return
  if (!isSending) {
    openers.get(form)!()
    return void openers.delete(form)
  }
  // On an iPhone the keyboard goes on writing into a field that is only inert.
  if (form.contains(document.activeElement)) endTyping()
  const shutElements: Element[] = []
  // What stays open goes once an upload has ended, and something else may take its place.
  const observer = new MutationObserver(() => shut(form, shutElements))
  observer.observe(form, { childList: true, subtree: true })
  shut(form, shutElements)
  openers.set(form, () => {
    observer.disconnect()
    for (const element of shutElements) element.toggleAttribute('inert', false)
  })
}

/** `v-sending="save.isRunning"` lets a form take no input while it is being sent, since a correction would be lost. It needs no import. */
export const vSending: Directive<HTMLElement, boolean> = {
  mounted: (form, { value }) => follow(form, value),
  updated: (form, { value }) => follow(form, value),
}
