import type { PostFileItem } from '@/api/circlePost'
import { formatBytes, type Attachment } from '@/common/files'

/** 0B, 1.50KB */
export const formatFileSize = (bytes?: number): string => bytes ? formatBytes(bytes).replace(' ', '') : '0B'

export const toAttachment = ({ url, fileName = '', fileSize, createTime }: PostFileItem): Attachment => ({ fileUrl: url, fileName, size: fileSize, createTime })

const newFileId = () => `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`

/** A file that the post had before goes back as it came. A new one gets an id. */
export const toFileItem = (file: Omit<PostFileItem, 'fileId'>, former?: PostFileItem[] | null): PostFileItem =>
  former?.find(({ url }) => url === file.url) ?? { ...file, fileId: newFileId() }
