import { emojiToken } from './emoji'

export interface TextPiece { kind: 'plain' | 'link' | 'emoji', text: string }

/** A full stop, comma or question mark at the end belongs to the sentence, not to the link. So does an emoji token right behind it. */
const link = String.raw`\b(?:(?:https?|ftp|file)://|www\.)(?:(?!${emojiToken})[-\w+&@#/%?=~|!:,.;])*(?!${emojiToken})[-\w+&@#/%=~|]`
const special = new RegExp(`(${link}|${emojiToken})`, 'gi')

/** Cuts what a person typed into plain text, links (with their scheme) and emoji tokens. */
export function cutText(text: string): TextPiece[] {
  return text.split(special)
    .map((piece, i): TextPiece => {
      if (i % 2 === 0) return { kind: 'plain', text: piece }
      if (piece.startsWith('#')) return { kind: 'emoji', text: piece }
      return { kind: 'link', text: piece.replace(/^www\./i, 'http://$&') }
    })
    .filter(piece => piece.text)
}

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
const escape = (text: string) => text.replace(/[&<>"]/g, character => entities[character]!)

/** Turns a user's text into safe markup with tappable links. On a page, use `<message-text>`, which needs no markup. */
export function replaceURLWithHTMLLinks(text: string, colour: string): string {
  const style = `color: ${escape(colour)};text-decoration: underline;`
  return cutText(text)
    .map(({ kind, text }) => kind === 'link' ? `<a href="${escape(text)}" target="_blank" style="${style}">${escape(text)}</a>` : escape(text))
    .join('')
}
