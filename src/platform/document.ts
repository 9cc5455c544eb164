import { download } from './download'
import { hideLoading, showLoading, showToast } from './feedback'
import { topPage } from './navigation'
import { openOutside } from './runtime'
import { isPhone } from './system'

/** A stored file's address ends in a random id, so a file that is to keep its name is fetched first. */
async function fetchFile(url: string): Promise<Blob> {
  showLoading('正在下载')
  try {
    const response = await fetch(url)
    if (!response.ok) throw new Error(`HTTP ${response.status}`)
    return await response.blob()
  }
  finally {
    hideLoading()
  }
}

/** Opens a stored file in the phone's own viewer, unless the user has left the page while it was downloaded. A browser saves it under `name`; without a name it shows the file in a new tab. False if that failed. */
export async function openDocument(url: string, name?: string): Promise<boolean> {
  try {
    if (isPhone) {
      const page = topPage()
      const { viewAddress, viewFile } = await import('./viewer')
      if (!name) await viewAddress(url)
      else {
        const file = await fetchFile(url)
        if (page === topPage()) await viewFile(file, name)
      }
    }
    else if (name) download(await fetchFile(url), name)
    else if (!openOutside(new URL(url, location.href).href)) throw new Error('The address is no web address.')
    return true
  }
  catch (reason) {
    console.error('at platform/document:', reason)
    showToast('文件下载失败')
    return false
  }
}
