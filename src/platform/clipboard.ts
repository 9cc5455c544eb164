import { showToast } from './feedback'

/** Rejects when the system doesn't allow it. */
async function writeClipboard(text: string): Promise<void> {
  // The clipboard API is missing on plain http, and older WebViews refuse it. The old copy command works in both.
  if (await navigator.clipboard?.writeText(text).then(() => true, () => false)) return
  const field = document.createElement('textarea')
  field.value = text
  document.body.append(field)
  field.select()
  const isCopied = document.execCommand('copy')
  field.remove()
  if (!isCopied) throw new Error('The text was not copied.')
}

/** Puts a text on the clipboard and tells the user how it went. `look` is that of the toast `copiedText`. */
export async function copyText(text: string, copiedText: string, look?: Parameters<typeof showToast>[1]): Promise<void> {
  try {
    await writeClipboard(text)
    showToast(copiedText, look)
  }
  catch {
    showToast('复制失败，请重试', { duration: 2000 })
  }
}
