import { showToast } from './feedback'
import { openOutside } from './runtime'
import { isPhone } from './system'

/** Opens a stored file with the phone's own viewer, in a browser in a tab of its own. */
export async function openDocument(url: string): Promise<void> {
  if (!isPhone) return openOutside(new URL(url, location.href).href)
  const { FileViewer } = await import('@capacitor/file-viewer')
  await FileViewer.openDocumentFromUrl({ url }).catch((reason) => {
    console.error('at platform/document:', reason)
    showToast('文件下载失败')
  })
}
