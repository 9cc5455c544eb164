import { closeWithPage } from './closeWithPage'
import { withoutLeaving } from './runtime'
import { openView } from './view'

/** What a QR code says, read by the camera or from a chosen picture. The empty text when the user closes the scanner. */
export async function scanCode(): Promise<string> {
  const { default: scanner } = await import('./views/code-scanner.vue')
  const { close, closed } = openView<string>(scanner)
  return await withoutLeaving(() => closed.finally(closeWithPage(close))) ?? ''
}
