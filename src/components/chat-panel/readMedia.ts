import type { AudioContent, FileContent, ImageContent, VideoContent } from '@/api/im'

/** What a picture, video, file or voice message says. Nothing of what can't be read. */
export function readMedia(content: string): Partial<AudioContent & FileContent & ImageContent & VideoContent> {
  try {
    return JSON.parse(content) ?? {}
  }
  catch {
    return {}
  }
}
