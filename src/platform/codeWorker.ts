import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import readerUrl from 'zxing-wasm/reader/zxing_reader.wasm?url'

/** Without an address of ours, the library would fetch its program from a stranger's server. */
const ready = prepareZXingModule({ overrides: { locateFile: () => readerUrl }, fireImmediately: true })

/** An iPhone draws no picture of more than 16 million pixels, and fewer are read sooner. A limit for the sides would make the code on a long card too small. */
const mostPixels = 9_000_000

async function read(source: Blob | ImageBitmap): Promise<string> {
  await ready
  const picture = source instanceof Blob ? await createImageBitmap(source).catch(() => undefined) : source
  if (!picture) return ''
  const scale = Math.min(1, Math.sqrt(mostPixels / picture.width / picture.height))
  const canvas = new OffscreenCanvas(picture.width * scale, picture.height * scale)
  const context = canvas.getContext('2d')!
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  picture.close()
  const pixels = context.getImageData(0, 0, canvas.width, canvas.height)
  // Codes are also looked for at a half, a quarter and so on of the size, where noisy ones read better.
  const [code] = await readBarcodes(pixels, { formats: ['QRCode'], textMode: 'Plain', maxNumberOfSymbols: 1, downscaleFactor: 2 })
  return code?.text ?? ''
}

addEventListener('message', ({ data }) => { read(data).then(text => postMessage(text), reportError) })
