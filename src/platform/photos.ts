/** Prepares chosen photos for sending: small enough for everybody, in a form that everybody sees, and without a word about where they were taken. */
import { hideLoading, showLoading, showToast } from './feedback'

const longestSide = 2000
/** A long screenshot stays wide enough to be read. */
const shortestSide = 1000
/** An iPhone draws no larger picture. */
export const mostPixels = 16_000_000

/** The kinds of pictures that every phone shows. Videos stay as they are too. */
const isCommon = ({ type }: File) => /^(image\/(jpeg|png|gif|webp|bmp|svg\+xml)$|video)/.test(type)

/** A camera's notes stand at the beginning of its photo, and may tell where it was taken. */
const hasNotes = async (file: File) => (await file.slice(0, 1000).text()).includes('Exif')

/**
 * Cameras make photos of many megabytes. A picture that can't be read stays as it is, and so does one that wouldn't get smaller, unless it has a camera's notes.
 * One that others couldn't see, such as an iPhone's HEIC, becomes a JPEG. Where this phone can't read it either, the user is told.
 */
export async function reduceImage(file: File): Promise<File | undefined> {
  const canStay = isCommon(file) && !await hasNotes(file)
  if (canStay && (file.type !== 'image/jpeg' || file.size < 500_000)) return file
  const picture = await createImageBitmap(file).catch(() => undefined)
  if (!picture) return isCommon(file) ? file : void showToast('无法读取该图片，请换成JPG格式')
  const [shorter, longer] = [picture.width, picture.height].sort((a, b) => a - b) as [number, number]
  const scale = Math.min(1, Math.max(longestSide / longer, shortestSide / shorter), Math.sqrt(mostPixels / shorter / longer))
  const canvas = Object.assign(document.createElement('canvas'), { width: picture.width * scale, height: picture.height * scale })
  const context = canvas.getContext('2d')!
  // A JPEG would show transparent parts in black.
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  picture.close()
  const reduced = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', 0.85))
  if (!reduced || (canStay && reduced.size >= file.size)) return file
  return new File([reduced], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: 'image/jpeg' })
}

/** Ends when whoever has chosen photos has got them. */
let reducing: Promise<unknown> = Promise.resolve()

/** A large photo takes hundreds of megabytes while it is drawn, so only one is at a time. That can take a slow phone many seconds. */
export function reduceImages(files: File[]): Promise<File[]> {
  const reduced = reducing.then(async () => {
    const hint = setTimeout(showLoading, 1500, '正在处理图片')
    const results: (File | undefined)[] = []
    try {
      for (const file of files) results.push(await reduceImage(file))
    }
    finally {
      clearTimeout(hint)
      hideLoading()
    }
    return results.filter(file => file !== undefined)
  })
  // The caller has taken the photos over once the next task begins, so `photosReady` ends only then.
  reducing = Promise.allSettled([reduced]).then(() => new Promise(resolve => setTimeout(resolve)))
  return reduced
}

/** A form waits for this before it is sent, so that no chosen photo is missing. */
export const photosReady = (): Promise<unknown> => reducing
