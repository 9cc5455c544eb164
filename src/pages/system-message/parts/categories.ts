/*
 * Maps a message category's `pageCode` to its icon and to the page that lists its notices. Opening
 * a category tries the special pages first, then the general list, and leaves the consulting chats
 * for last.
 */
import { markCategoryRead, type MessageCategory } from '@/api/notice'
import { logFault } from '@/common/failures'
import { openPage } from '@/platform/navigation'
import { badge } from '@/store/badge'

/** Some kinds of notice have a page of their own. */
const pages = {
  DBTP: 'pages/message-item/message-item-vote',
  DBPF: 'pages/message-item/message-item-score',
  BDXZ: 'pages/message-item/message-item-form',
  QZSH: 'pages/message-item/message-item-circle',
} as const

/**
 * A new category needs its icon here even if it also has an entry in `pages`; the two maps are
 * looked up separately.
 */
const icons: Record<string, string> = {
  XXTZ: 'xitong',
  YQXX: 'yaoqing',
  QYDT: 'qianyue',
  HYGX: 'haoyou',
  DBSH: 'db_shenpi',
  DBTP: 'db_toupiao',
  DBQY: 'db_qianyue',
  BDXZ: 'biaodan',
  DBPF: 'db_pingfen',
  QZSH: 'quanzishenhe',
  XMZX: 'db_pingfen@2x',
}
/**
 * An unlisted code gives `undefined` rather than a path to a picture that doesn't exist.
 */
export const iconOf = ({ pageCode }: MessageCategory): string | undefined => icons[pageCode] && `/static/system-message/${icons[pageCode]}.png`

export function openCategory({ id, title, pageCode }: MessageCategory) {
  if (pageCode in pages) return openPage(pages[pageCode as keyof typeof pages], { id, title })
  if (pageCode !== 'XMZX') return openPage('pages/message-item/message-item', { id, title, pageCode })
  // This category's notices are the consulting chats, so opening their list marks it read.
  markCategoryRead({ categoryId: id }).then(badge.refreshChatBadge).catch(logFault)
  // The page opens without waiting for the read mark, so a failed request is logged and doesn't
  // hold up the list.
  return openPage('pages/chat/chat-pro-consulting', { id, title, pageCode })
}
