import readPixels from 'jsqr'

const canvas = document.createElement('canvas')

/** The text of the QR code in a picture, its longer side brought down to `size` px first. The empty text when it shows none. */
export function readCode(picture: CanvasImageSource, width: number, height: number, size = 800): string {
  const scale = Math.min(1, size / Math.max(width, height))
  canvas.width = width * scale
  canvas.height = height * scale
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const { data } = context.getImageData(0, 0, canvas.width, canvas.height)
  return readPixels(data, canvas.width, canvas.height)?.data ?? ''
}

/** Several sizes are tried: a small code needs a large picture, and a blurred code reads better in a small one. */
export async function readCodeOfFile(file: Blob): Promise<string> {
  const picture = await createImageBitmap(file)
  const sizes = [800, 1600, 3000]
  return sizes.reduce((text, size) => text || readCode(picture, picture.width, picture.height, size), '')
}
