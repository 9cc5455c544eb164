/** A document or picture that hangs on a record. */
export interface Attachment {
  fileUrl: string
  fileName: string
  /** In bytes, or as the text that the record keeps. */
  size?: number | string
  createTime?: string
}

export const MEGABYTE = 1024 * 1024

/** In lower case, without the dot. */
export const extensionOf = (name: string): string => /\.(\w+)$/.exec(name)?.[1]!.toLowerCase() ?? ''

export const isPictureName = (name: string): boolean => ['jpg', 'jpeg', 'png', 'gif', 'webp', 'bmp'].includes(extensionOf(name))

/** The extensions of a list such as "pdf,doc,docx" or "jpg、png". */
export const listFormats = (formats = ''): string[] => formats.toLowerCase().match(/\w+/g) ?? []

/** 500.00 B, 1.50 KB */
export function formatBytes(bytes: number | string): string {
  const units = ['B', 'KB', 'MB', 'GB']
  let size = Number(bytes) || 0
  while (size >= 1024 && units.length > 1) {
    size /= 1024
    units.shift()
  }
  return `${size.toFixed(2)} ${units[0]}`
}
