import { watch } from 'vue'
import { entryPage } from '@/pages'
import { topPage } from './navigation'

/** Closes a view that would hide the page that a notification, a link or a sign-out opens. The returned function stops watching. */
export const closeWithPage = (close: () => void): () => void => watch(topPage, (_, covered) => {
  // A link can start the app with the scanner, which then opens before the first pages do.
  if (covered && covered.path !== entryPage) close()
})
