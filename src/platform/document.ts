import { download } from './download'
import { hideLoading, showLoading, showToast } from './feedback'
import { openOutside } from './runtime'
import { isPhone } from './system'

/** A browser ignores the name of a link to another origin, so the file is fetched first. */
async function saveInBrowser(url: string, name: string) {
  showLoading('正在下载')
  try {
    const response = await fetch(url)
    if (!response.ok) throw new Error(`HTTP ${response.status}`)
    download(await response.blob(), name)
  }
  finally {
    hideLoading()
  }
}

/** Opens a stored file in the phone's own viewer. A browser saves it under `name`; without a name it shows the file in a new tab. */
export async function openDocument(url: string, name?: string): Promise<void> {
  try {
    if (isPhone) await (await import('@capacitor/file-viewer')).FileViewer.openDocumentFromUrl({ url })
    else if (name) await saveInBrowser(url, name)
    else await openOutside(new URL(url, location.href).href)
  }
  catch (reason) {
    console.error('at platform/document:', reason)
    showToast('文件下载失败')
  }
}
