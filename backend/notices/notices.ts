import { MessageStatus, MessageType } from '@/api/message'
import { BusinessStatus, NoticeStatus } from '@/api/notice'
import { noticeKinds, type NoticeCode, type NoticeData } from '@/api/noticeData'
import type { TodoCode } from '@/api/todo'
import { WS_CMD } from '@/common/commands'
import type { Api } from '../core/api.ts'
import type { Notice, Todo } from './records.ts'

const { READ, SENT } = MessageStatus

export const toFrame = ({ id, title, createTime, isRead }: Notice) =>
  ({ id, seqNo: id, type: MessageType.TEXT, content: title, sendId: 0, sendTime: createTime, status: isRead ? READ : SENT })

/** A kind of notice with exactly the data that its card reads. */
type KindAndData = {
  [Code in NoticeCode]: { templateType: Code } & (NoticeData[Code] extends undefined ? { contentData?: undefined } : { contentData: NoticeData[Code] })
}[NoticeCode]

export type NoticeDraft = KindAndData & Pick<Notice, 'userId' | 'title' | 'content'>
  & Partial<Pick<Notice, 'category' | 'industryId' | 'businessGroup' | 'businessStatus' | 'status' | 'expTime'>>

/**
 * Puts a notice into someone's message centre and tells their devices. Only a kind with several categories needs `category`, for any but its first.
 * What also belongs in the to-do centre takes `raiseTodo`.
 */
export function sendNotice({ world, hub }: Api, draft: NoticeDraft): Notice {
  const { templateType, contentData = {} } = draft
  const [category] = noticeKinds[templateType].categories
  const notice = world.table('notices')
    .add({ category, createTime: Date.now(), isRead: false, businessStatus: BusinessStatus.PENDING, status: NoticeStatus.OPEN, ...draft, contentData })
  hub.send(notice.userId, WS_CMD.SYSTEM_MESSAGE, toFrame(notice))
  return notice
}

/** Narrows a matter to one person, or to one kind of its to-dos with their notices. */
interface Scope { userId?: number, code?: TodoCode }

function findUnanswered({ world }: Api, businessGroup: number, { userId, code }: Scope): { notices: Notice[], todos: Todo[] } {
  const isInScope = (row: Notice | Todo) => row.businessGroup === businessGroup && (!userId || row.userId === userId)
  const todos = world.table('todos').filter(todo => isInScope(todo) && !todo.isDone && (!code || todo.code === code))
  const notices = world.table('notices')
    .filter(notice => isInScope(notice) && notice.businessStatus === BusinessStatus.PENDING && notice.status === NoticeStatus.OPEN)
    .filter(notice => !code || todos.some(({ noticeId }) => noticeId === notice.id))
  return { notices, todos }
}

/** The matter has been answered: for everyone who was asked, or with `userId` for that person alone. */
export function settleMatter(api: Api, businessGroup: number, { answer = BusinessStatus.AGREED, ...scope }: Scope & { answer?: BusinessStatus } = {}): void {
  const { notices, todos } = findUnanswered(api, businessGroup, scope)
  for (const row of [...notices, ...todos]) row.businessStatus = answer
  // With its deadline, an answered notice would later refuse to open its matter as being too late.
  for (const notice of notices) notice.expTime = undefined
  for (const todo of todos) Object.assign(todo, { isDone: true, doneTime: Date.now() })
}

/** The matter is over. Whoever hasn't answered no longer can: the notice says so, and the to-do goes, as it was never done. */
export function endMatter(api: Api, businessGroup: number, status: NoticeStatus = NoticeStatus.VOID, scope: Scope = {}): void {
  const { notices, todos } = findUnanswered(api, businessGroup, scope)
  for (const notice of notices) notice.status = status
  for (const { id } of todos) api.world.table('todos').remove(id)
}

interface MatterChange { expTime?: number, contentData?: Partial<NoticeData[NoticeCode]> }

/** Moves the deadline of a matter's notices and to-dos, or lays new fields over their data. */
export function updateMatter({ world }: Api, businessGroup: number, { expTime, contentData }: MatterChange): void {
  for (const row of [...world.table('notices').all(), ...world.table('todos').all()]) {
    if (row.businessGroup !== businessGroup) continue
    if (expTime) row.expTime = expTime
    if (contentData) row.contentData = { ...row.contentData, ...contentData }
  }
}
