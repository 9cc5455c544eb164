import { ProjectFileType, type ProjectFile } from '@/api/projectRules'
import { formatTime } from '@/common/date'
import { MEGABYTE, type Attachment } from '@/common/files'
import { previewImages } from '@/platform/media'
import { openPage } from '@/platform/navigation'

/** 512Bytes, 1.5KB, 2MB */
export function bytesToSize(bytes: number): string {
  if (bytes < 1024) return `${bytes}Bytes`
  const [unit, name] = bytes < MEGABYTE ? [1024, 'KB'] : [MEGABYTE, 'MB']
  return `${Number((bytes / unit).toFixed(2))}${name}`
}

/** What a record keeps of every new file. */
export const describeUpload = ({ size }: File) => ({ createTime: formatTime(Date.now(), 'YYYY-MM-DD HH:mm'), size: bytesToSize(size) })

export const isVideo = (file?: ProjectFile): boolean => Number(file?.fileType) === ProjectFileType.VIDEO
export const isPicture = (file: ProjectFile): boolean => Number(file.fileType) === ProjectFileType.PICTURE

/** The props of the `media-thumb` that stands for a file. */
export const toThumb = (file?: ProjectFile) => ({ url: file && isPicture(file) ? file.fileUrl : file?.coverUrl, isVideo: isVideo(file) })

/** The video, or else the first picture. */
export const findPreview = (files: ProjectFile[] | null): ProjectFile | undefined => files?.find(isVideo) ?? files?.find(isPicture)

/** Older records keep pictures without a name. Those are named after their address. */
export const toAttachments = (files?: ProjectFile[] | null): (ProjectFile & Attachment)[] =>
  (files ?? []).map(file => ({ ...file, fileName: file.fileName ?? file.fileUrl.split('?')[0]!.split('/').at(-1)! }))

export function openMedia(file: ProjectFile): Promise<unknown> {
  return isVideo(file) ? openPage('pages/leilan/pro-list/videoList', { url: file.fileUrl }) : previewImages([file.fileUrl])
}
