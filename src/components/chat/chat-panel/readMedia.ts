import type { AudioContent, ChatMessage, FileContent, ImageContent, VideoContent } from '@/api/im'
import { MESSAGE_TYPE, enums } from '@/common/enums'
import { previewImages } from '@/platform/media'

/** What a picture, video, file or voice message says. Nothing of what can't be read. */
export function readMedia(content: string): Partial<AudioContent & FileContent & ImageContent & VideoContent> {
  try {
    return JSON.parse(content) ?? {}
  }
  catch {
    return {}
  }
}

/** Nothing for what is no picture, or is not sent yet. */
export const pictureOf = ({ type, status, content }: ChatMessage): string | undefined =>
  type === MESSAGE_TYPE.IMAGE && status !== enums.MESSAGE_STATUS.RECALL ? readMedia(content).originUrl : undefined

/** Shows a picture, with the others of its chat a swipe away. */
export function openPicture(url: string, messages: ChatMessage[]): void {
  const pictures = messages.flatMap(message => pictureOf(message) ?? [])
  void (pictures.includes(url) ? previewImages(pictures, pictures.indexOf(url)) : previewImages([url]))
}
