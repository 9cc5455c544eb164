import { toBlob } from 'html-to-image'
import { readCodeOfFile } from './readCode'

/** Stands in for a picture that can't be fetched, which would otherwise fail the whole drawing. */
const emptyPicture = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg"/>')}`

/**
 * A part of a page as a picture. It counts only when the QR code in it can be read again:
 * WebKit leaves the pictures out of its first tries.
 */
export async function drawWithCode(element: HTMLElement, text: string): Promise<Blob> {
  for (let tries = 0; tries < 4; tries++) {
    const picture = await toBlob(element, { pixelRatio: 3, skipFonts: true, imagePlaceholder: emptyPicture })
    if (picture && await readCodeOfFile(picture) === text) return picture
  }
  throw new Error('The code in the picture can\'t be read.')
}
