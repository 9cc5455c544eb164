import { domToBlob } from 'modern-screenshot'
import { readCodeOfFile } from './readCode'

/**
 * A part of a page as a picture, which counts only when the QR code in it can be read.
 * What the picture shows is centred by flex or grid: Chromium tells the drawing that a margin of `auto` is 0.
 */
export async function drawWithCode(element: HTMLElement, text: string): Promise<Blob> {
  const picture = await domToBlob(element, { scale: 3, font: false })
  if (await readCodeOfFile(picture) !== text) throw new Error('The code in the picture can\'t be read.')
  return picture
}
