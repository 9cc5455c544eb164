import { type AudioContent, type ChatMessage, type FileContent, type ImageContent, MessageStatus, MessageType, type VideoContent } from '@/api/message'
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
  type === MessageType.IMAGE && status !== MessageStatus.RECALLED ? readMedia(content).originUrl : undefined

/** Previews a picture. The user can swipe to the chat's other pictures. */
export function openPicture(url: string, messages: ChatMessage[]): void {
  const pictures = messages.flatMap(message => pictureOf(message) ?? [])
  void (pictures.includes(url) ? previewImages(pictures, pictures.indexOf(url)) : previewImages([url]))
}
