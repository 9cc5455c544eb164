/*
 * Answers the message centre's calls: categories with their unread counts, the notices in one,
 * marking them read, and catching up on missed ones. `findNotices` does the selecting for all but
 * the last, and limits it to the asking user. Read state lives on the notice rows, so a change
 * shows in the next count.
 */
import { MessageType } from '@/api/message'
import { getCategoryUnread, getMessageCategories, getSystemMessages, markCategoryRead, pullSystemMessages } from '@/api/notice'
import type { NoticeCategory, SystemMessageItem } from '@/api/notice'
import { WS_CMD } from '@/common/commands'
import { formatMinute, pageOf } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendPull } from '../core/pulls.ts'
import { read } from '../core/read.ts'
import { toFrame } from './notices.ts'
import type { Notice } from './records.ts'

/** The categories of the message centre, in its order. */
const titles: Record<NoticeCategory, string> = {
  XXTZ: '消息通知',
  YQXX: '邀请消息',
  QYDT: '签约动态',
  HYGX: '好友关系',
  DBSH: '待办审批',
  DBTP: '待办投票',
  DBQY: '待办签约',
  BDXZ: '表单协作',
  DBPF: '待办评分',
  QZSH: '圈子审核',
  XMZX: '项目咨询',
}
/**
 * Ids follow the order of `titles`, starting from 1: XXTZ is 1, HYGX is 4. Moving or inserting an
 * entry renumbers those after it.
 */
export const categories = Object.entries(titles).map(([pageCode, title], index) => ({ id: index + 1, pageCode, title }))

const dateOf = ({ createTime }: Notice) => formatMinute(createTime)
const isUnread = ({ isRead }: Notice) => !isRead

function toItem(notice: Notice): SystemMessageItem {
  const { id, title, content, templateType, businessGroup, businessStatus, status, contentData, expTime } = notice
  return { id, title, content, templateType, businessGroup, businessStatus, status, contentData, expTime, date: dateOf(notice), isUnRead: isUnread(notice) }
}

export function noticeCalls(api: Api): void {
  const { world, hub } = api
  const notices = world.table('notices')
  // The upper bound keeps the id within `categories`, which the `!` in `findNotices` relies on.
  const inCategory = { categoryId: read.integer(1, categories.length), industryId: read.optional(read.id) }

  /** The newest comes first. */
  function findNotices(userId: number, { categoryId, industryId }: { categoryId: number, industryId?: number }) {
    // Takes back the 1 that was added for the id: category 4 is at index 3.
    const { pageCode } = categories[categoryId - 1]!
    return notices
      .filter(notice => notice.userId === userId && notice.category === pageCode && (!industryId || notice.industryId === industryId))
      .sort((a, b) => b.createTime - a.createTime || b.id - a.id)
  }

  api.answer(getMessageCategories, {}, user => categories.map((category) => {
    const own = findNotices(user.id, { categoryId: category.id })
    const [newest] = own
    // In a category without notices `newest` is undefined, and so is `message`.
    return { ...category, unReadCount: own.filter(isUnread).length, message: newest && { title: newest.title, date: dateOf(newest) } }
  }))

  api.answer(getCategoryUnread, inCategory, (user, category) => findNotices(user.id, category).filter(isUnread).length)

  // Takes no industry, so the category is marked read across all of them.
  api.answer(markCategoryRead, { categoryId: inCategory.categoryId }, (user, category) => {
    const unread = findNotices(user.id, category).filter(isUnread)
    for (const notice of unread) notice.isRead = true
    // Sent to the user's own connections, and skipped when nothing was unread.
    if (unread.length) hub.send(user.id, WS_CMD.SYSTEM_MESSAGE, { type: MessageType.READ })
  })

  api.answer(getSystemMessages, { ...inCategory, ...read.paging }, (user, query) => pageOf(findNotices(user.id, query).map(toItem), query))

  api.answer(pullSystemMessages, { minSeqNo: read.optional(read.id, 0) }, (user, { minSeqNo }, request) => {
    // The id is the sequence number. With `minSeqNo` 12 the notices from 13 on are sent; left out,
    // it counts as 0.
    const missed = notices.filter(({ userId, id }) => userId === user.id && id > minSeqNo)
    sendPull(api, request, WS_CMD.SYSTEM_MESSAGE, minSeqNo, missed.map(toFrame))
  })
}
