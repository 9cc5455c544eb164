import { closeWithPage } from './closeWithPage'
import { withoutLeaving } from './runtime'
import { openView } from './view'

/** What a QR code says, read by the camera or from a chosen picture. The empty text when the user closes the scanner. */
export async function scanCode(): Promise<string> {
  const opening = import('./views/code-scanner.vue').then(({ default: scanner }) => openView<string>(scanner))
  // The user may go elsewhere before the scanner has opened.
  const stopWatching = closeWithPage(() => void opening.then(({ close }) => close()))
  return await withoutLeaving(() => opening.then(({ closed }) => closed).finally(stopWatching)) ?? ''
}
