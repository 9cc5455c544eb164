import { createApp, type Component } from 'vue'
// A view can open before the first page past the sign-in has brought the styles.
import '@/styles/all.css'
import { coverPages } from './navigation'

/** Lays a view over every page. `closed` resolves with what the view emits with `close`, with nothing when something else closes it. */
export function openView<Answer>(view: Component, props: Record<string, unknown> = {}) {
  const place = document.getElementById('app')!.appendChild(document.createElement('div'))
  let giveAnswer = (_answer?: Answer) => {}
  const closed = new Promise<Answer | undefined>((resolve) => { giveAnswer = resolve })
  const app = createApp(view, { ...props, onClose: end })
  const close = () => end()
  const uncover = coverPages(close)
  app.mount(place)

  function end(answer?: Answer) {
    // The view may be closed twice, by itself and by its caller.
    if (!uncover()) return
    app.unmount()
    // The empty layer stays for a moment, so that the second tap of a double tap doesn't reach the page below.
    place.className = 'fixed inset-0'
    setTimeout(() => place.remove(), 300)
    giveAnswer(answer)
  }
  return { close, closed }
}
