/** The phone's own viewer for documents. `document` loads this module only on a phone. */
import { FileViewer } from '@capacitor/file-viewer'
import { Directory, Filesystem } from '@capacitor/filesystem'

/** The file crosses to the native side as text, so a large one goes in pieces. */
const PIECE_SIZE = 3 * 1024 * 1024

const toBase64 = (piece: Blob) => new Promise<string>((resolve, reject) => {
  const reader = new FileReader()
  reader.onload = () => resolve((reader.result as string).replace(/^.*,/, ''))
  reader.onerror = () => reject(reader.error)
  reader.readAsDataURL(piece)
})

export const viewAddress = (url: string): Promise<void> => FileViewer.openDocumentFromUrl({ url })

/** Android takes names of 255 bytes, and four for a letter may be needed. */
const longestName = 60

/** The name comes from the file's sender, so nothing in it may lead out of the folder. Of a long one the end is kept, which tells the file's kind. */
export async function viewFile(file: Blob, name: string): Promise<void> {
  const place = { directory: Directory.Cache, path: `documents/${[...name].slice(-longestName).join('').replace(/[/\\]|^\.+/g, '_')}` }
  const { uri } = await Filesystem.writeFile({ ...place, data: await toBase64(file.slice(0, PIECE_SIZE)), recursive: true })
  for (let start = PIECE_SIZE; start < file.size; start += PIECE_SIZE) {
    await Filesystem.appendFile({ ...place, data: await toBase64(file.slice(start, start + PIECE_SIZE)) })
  }
  await FileViewer.openDocumentFromLocalPath({ path: uri })
}
