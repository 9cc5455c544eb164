export interface Upload { url: string, file: Blob, name?: string, header?: Record<string, string> }

/** Sends a file as the form field "file"; resolves with the reply's text whatever its status. */
export async function sendFile({ url, file, name = (file as File).name || 'file', header }: Upload): Promise<string> {
  const form = new FormData()
  form.append('file', file, name)
  const response = await fetch(url, { method: 'POST', headers: header, body: form, signal: AbortSignal.timeout(60_000) })
  return response.text()
}
