import { listFormats } from '@/common/files'
import { chooseFiles } from '@/platform/media'

/** Lets the user choose among the files with the extensions of a list such as "pdf,doc,docx". */
export function chooseDocuments(formats: string | undefined, count: number): Promise<File[]> {
  return chooseFiles(listFormats(formats).map(extension => `.${extension}`).join(), { count })
}
