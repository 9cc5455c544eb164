import { appConfig } from './config'

/** Emoji travel inside texts as `#name;`. A name's index is the number of its picture; for a repeated name the first index counts. */
export const emoTextList: readonly string[] = [
  '憨笑',
  '媚眼',
  '开心',
  '坏笑',
  '可怜',
  '爱心',
  '笑哭',
  '拍手',
  '惊喜',
  '打气',
  '大哭',
  '流泪',
  '饥饿',
  '难受',
  '健身',
  '示爱',
  '色色',
  '眨眼',
  '暴怒',
  '惊恐',
  '思考',
  '头晕',
  '大吐',
  '酷笑',
  '翻滚',
  '享受',
  '鼻涕',
  '快乐',
  '雀跃',
  '微笑',
  '贪婪',
  '红心',
  '粉心',
  '星星',
  '大火',
  '眼睛',
  '音符',
  '叹号',
  '问号',
  '绿叶',
  '燃烧',
  '喇叭',
  '警告',
  '信封',
  '房子',
  '礼物',
  '点赞',
  '举手',
  '拍手',
  '点头',
  '摇头',
  '偷瞄',
  '庆祝',
  '疾跑',
  '打滚',
  '惊吓',
  '起跳',
]

/** Matches the emoji tokens that have a picture. */
export const emojiToken = `#(?:${emoTextList.join('|')});`

/** Cuts a text into its emoji tokens and the pieces between them. */
export const cutAtEmoji = (text: string): { text: string, isEmoji: boolean }[] => text
  .split(new RegExp(`(${emojiToken})`))
  // Splitting at a captured token puts the tokens at the odd places.
  .map((text, i) => ({ text, isEmoji: i % 2 === 1 }))
  .filter(piece => piece.text)

/** Matches any token, also one without a picture. */
export const containEmoji = (text: string): boolean => /#[\u4e00-\u9fa5]{1,3};/.test(text)

/** The picture of a name or token. */
export const textToPath = (name: string): string => `${appConfig.EMO_URL}${emoTextList.indexOf(name.replace(/[#;]/g, ''))}.gif`

/** Replaces tokens in trusted markup with pictures. Text that a user typed is not markup: show it with `<message-text>`. */
export const transform = (markup: string, className: string): string =>
  markup.replace(new RegExp(emojiToken, 'g'), token => `<img src="${textToPath(token)}" class="${className}">`)
