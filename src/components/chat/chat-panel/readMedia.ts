import type { AudioContent, ChatMessage, FileContent, ImageContent, VideoContent } from '@/api/im'
import { MESSAGE_TYPE, enums } from '@/common/enums'
import { previewImages } from '@/platform/media'

/** Parses the content of a picture, video, file or voice message. Unreadable content gives an empty record. */
export function readMedia(content: string): Partial<AudioContent & FileContent & ImageContent & VideoContent> {
  try {
    return JSON.parse(content) ?? {}
  }
  catch {
    return {}
  }
}

/** The picture's address; undefined for other messages and for unsent ones. */
export const pictureOf = ({ type, status, content }: ChatMessage): string | undefined =>
  type === MESSAGE_TYPE.IMAGE && status !== enums.MESSAGE_STATUS.RECALL ? readMedia(content).originUrl : undefined

/** Previews a picture. The user can swipe to the chat's other pictures. */
export function openPicture(url: string, messages: ChatMessage[]): void {
  const pictures = messages.flatMap(message => pictureOf(message) ?? [])
  void (pictures.includes(url) ? previewImages(pictures, pictures.indexOf(url)) : previewImages([url]))
}
