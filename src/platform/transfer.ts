export interface Transfer {
  /** The share that has been sent, from 0 to 1. */
  onProgress?: (share: number) => void
  signal?: AbortSignal
}
export interface Upload extends Transfer { url: string, file: Blob, name?: string, header?: Record<string, string> }

/** An upload may take as long as it needs. It fails only when none has moved for this long, since a browser sends a few at once and lets the others wait. */
const longestStall = 60_000
const stallClocks = new Set<() => void>()

/** Sends a file as the form field "file"; resolves with the reply's text whatever its status. `fetch` can't report progress. */
export function sendFile({ url, file, name = (file as File).name || 'file', header = {}, onProgress, signal }: Upload): Promise<string> {
  return new Promise((resolve, reject) => {
    signal?.throwIfAborted()
    const request = new XMLHttpRequest()
    let stall: ReturnType<typeof setTimeout> | undefined
    function restartStall() {
      clearTimeout(stall)
      const due = Date.now() + longestStall
      // A timer that comes late has slept with the phone, and an upload that slept too may well go on.
      stall = setTimeout(() => Date.now() > due + 1000 ? restartStall() : request.abort(), longestStall)
    }

    request.upload.onprogress = ({ loaded, total }) => {
      for (const restart of stallClocks) restart()
      if (total) onProgress?.(loaded / total)
    }
    request.onload = () => resolve(request.responseText)
    request.onerror = request.onabort = () => reject(new Error('文件上传失败'))
    request.onloadend = () => {
      clearTimeout(stall)
      stallClocks.delete(restartStall)
    }
    signal?.addEventListener('abort', () => request.abort())

    const form = new FormData()
    form.append('file', file, name)
    request.open('POST', url)
    for (const [key, value] of Object.entries(header)) request.setRequestHeader(key, value)
    stallClocks.add(restartStall)
    restartStall()
    request.send(form)
  })
}
