import { extensionOf, MEGABYTE } from '@/common/files'

export type Medium = 'document' | 'video' | 'audio'

const media = new Map<string, Medium>([
  ...['pdf', 'ppt', 'pptx', 'doc', 'docx'].map(extension => [extension, 'document'] as const),
  ...['mp4', 'mov'].map(extension => [extension, 'video'] as const),
  ...['mp3', 'm4a', 'amr'].map(extension => [extension, 'audio'] as const),
])

export const courseFormats = [...media.keys()].join(',')

/** What a course's file is, by its name or address. A file of another format has no kind and can't be opened. */
export function kindOf(name = ''): { medium: Medium, label: string } | undefined {
  const extension = extensionOf(name)
  const medium = media.get(extension)
  return medium && { medium, label: extension.toUpperCase() }
}

export function whyTooLarge({ name, size }: { name: string, size: number }): string | undefined {
  if (kindOf(name)?.medium === 'document') return size > 10 * MEGABYTE ? '文件大小不能超过10MB' : undefined
  return size > 200 * MEGABYTE ? '音视频文件大小不能超过200MB' : undefined
}
