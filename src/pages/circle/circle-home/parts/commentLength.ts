import { emojiToken } from '@/common/emoji'

/** The characters of a comment as its writer sees them: an emoji is one. */
export const commentLength = (text: string): number => [...text.replace(new RegExp(emojiToken, 'g'), '*')].length
