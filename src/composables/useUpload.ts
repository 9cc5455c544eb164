import { onScopeDispose, shallowReactive } from 'vue'
import type { Envelope } from '@/common/answers'
import { extensionOf, listFormats, MEGABYTE } from '@/common/files'
import { showToast } from '@/platform/feedback'
import { photosReady } from '@/platform/photos'
import type { Transfer } from '@/platform/transfer'

/** Why a form is held back while one of its pictures isn't stored. */
export const PICTURE_FAILED = '图片上传失败，请重试或删除'

export interface UploadLimits {
  /** In megabytes for each file; 10 when left out. */
  maxSize?: number
  /** The extensions that are taken, such as "pdf,doc,docx". */
  formats?: string
  tooLargeText?: string
  wrongFormatText?: string
  /** A further check of a chosen file. It answers why the file is refused, or nothing. */
  refuse?: (file: File) => string | undefined
}

/** Sends one file: `(file, transfer) => upload('image', file, transfer)`, or `uploadTo` for another path. */
export type SendFile<Stored> = (file: File, transfer: Transfer) => Promise<Stored>

export interface PendingUpload {
  key: number
  file: File
  /** The file itself, for showing a picture before it is stored. */
  previewUrl: string
  percent: number
  isFailed: boolean
}

interface Options<Stored> {
  send: SendFile<Stored>
  limits?: UploadLimits
  /** Files are handed over in the order in which they were chosen, except those that were sent again. `useChosenOrder` puts these in their place by `turn`. */
  onStored: (stored: Stored, file: File, turn: number) => void
  onFailed?: (file: File, reason: unknown) => void
}

function whyRefused(file: File, { maxSize = 10, formats, tooLargeText, wrongFormatText, refuse }: UploadLimits = {}): string | undefined {
  if (formats && !listFormats(formats).includes(extensionOf(file.name))) return wrongFormatText ?? '文件格式不支持，请重新选择'
  if (file.size > maxSize * MEGABYTE) return tooLargeText ?? `文件大小不超过${maxSize}MB,请重新上传`
  return refuse?.(file)
}

/** Files on their way to the back end. Each stays in `pending` until it is stored or removed; one that failed can be sent again. */
export function useUpload<Stored>({ send, limits, onStored, onFailed }: Options<Stored>) {
  const pending = shallowReactive<PendingUpload[]>([])
  const stoppers = new WeakMap<PendingUpload, AbortController>()
  let nextKey = 0
  /** Ends when every upload started so far has been handed over or has failed. */
  let queue: Promise<unknown> = Promise.resolve()
  /** How many failed files their host has taken away. */
  let droppedCount = 0

  function start(entry: PendingUpload): void {
    const stopper = new AbortController()
    const { signal } = stopper
    stoppers.set(entry, stopper)
    Object.assign(entry, { percent: 0, isFailed: false })

    const earlier = queue
    async function handOver(stored: Stored) {
      await earlier
      if (signal.aborted) return
      remove(entry)
      onStored(stored, entry.file, entry.key)
    }
    function showFailure(reason: unknown) {
      if (signal.aborted) return
      entry.isFailed = true
      const refusal = reason instanceof Error ? undefined : reason as Partial<Envelope> | undefined
      showToast(refusal?.message || '文件上传失败')
      onFailed?.(entry.file, reason)
      if (!pending.includes(entry)) droppedCount++
    }
    const onProgress = (share: number) => { entry.percent = Math.floor(share * 100) }
    const finished = send(entry.file, { signal, onProgress }).then(handOver, showFailure)
    queue = Promise.allSettled([earlier, finished])
  }

  /** Starts the files that keep to the limits and returns them. Why another one was refused is shown. */
  function add(files: File[]): File[] {
    const accepted: File[] = []
    if (isLeft) return accepted
    for (const file of files) {
      const refusal = whyRefused(file, limits)
      if (refusal) {
        showToast(refusal)
        continue
      }
      const entry = shallowReactive({ key: nextKey++, file, previewUrl: URL.createObjectURL(file), percent: 0, isFailed: false })
      accepted.push(file)
      pending.push(entry)
      start(entry)
    }
    return accepted
  }

  function remove(entry: PendingUpload): void {
    stoppers.get(entry)?.abort()
    URL.revokeObjectURL(entry.previewUrl)
    if (pending.includes(entry)) pending.splice(pending.indexOf(entry), 1)
  }

  function clear(): void {
    for (const entry of [...pending]) remove(entry)
  }
  /** Photos may still be handed over after that, when the phone has prepared them. */
  let isLeft = false
  onScopeDispose(() => {
    isLeft = true
    clear()
  })

  /**
   * Waits for the photos that are being prepared and the uploads under way. False when a failed one is left, or when one fails meanwhile and its host takes it away.
   * One that the user himself removes meanwhile holds nothing back.
   */
  async function finish(): Promise<boolean> {
    const countBefore = droppedCount
    await photosReady()
    while (pending.some(entry => !entry.isFailed)) await queue
    return droppedCount === countBefore && !pending.some(entry => entry.isFailed)
  }

  return { pending, add, retry: start, remove, clear, finish }
}
