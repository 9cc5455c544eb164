import { BusinessStatus, NoticeStatus } from '@/api/notice'
import type { NoticeCode } from '@/api/noticeData'
import { TodoCategoryId, TodoStatus, type TodoCode, type TodoData, type TodoItem } from '@/api/todo'
import { formatIfSet } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { endMatter, sendNotice, type NoticeDraft } from './notices.ts'
import type { Todo } from './records.ts'

const { TASK, CHECK, VOTE, APPROVAL, SCORING, SIGNING } = TodoCategoryId

/** Where each kind stands in the to-do centre. `noticeType` names the notice whose button opens the matter, if its code is another. */
const kinds: Record<TodoCode, { categoryId: TodoCategoryId, noticeType?: NoticeCode }> = {
  TSEXP: { categoryId: TASK, noticeType: 'TSSWP' },
  TSIVP: { categoryId: CHECK, noticeType: 'TSSIP' },
  KJSZXG: { categoryId: VOTE },
  TPYISH: { categoryId: VOTE },
  TPZLR: { categoryId: VOTE },
  YCTPZLR: { categoryId: VOTE },
  TPAYCKJ: { categoryId: VOTE },
  TPBYCJK: { categoryId: VOTE },
  SQJEKJ: { categoryId: APPROVAL },
  SPFKSQ: { categoryId: APPROVAL, noticeType: 'HTFKTG' },
  PAYQR: { categoryId: APPROVAL, noticeType: 'HTFKSQ' },
  PAYTK: { categoryId: APPROVAL, noticeType: 'PSOPY' },
  PFFQYS: { categoryId: SCORING },
  QYSHXG: { categoryId: SIGNING },
  HYDQR: { categoryId: SIGNING },
  HYDSC: { categoryId: SIGNING },
  THDQZ: { categoryId: SIGNING, noticeType: 'HYDSC' },
}

export type TodoDraft<Code extends TodoCode> = Pick<Todo, 'spaceId' | 'businessGroup' | 'title' | 'content' | 'expTime'>
  & { code: Code, userIds: number[] }
  & (TodoData[Code] extends undefined ? { contentData?: undefined } : { contentData: TodoData[Code] })

/** Asks people to do something: each gets a to-do and a notice, unless the same one still waits. `settleMatter` and `endMatter` close both. */
export function raiseTodo<Code extends TodoCode>(api: Api, { code, userIds, spaceId, contentData, ...matter }: TodoDraft<Code>): void {
  const { noticeType = code } = kinds[code]
  const { businessGroup, title, content, expTime } = matter
  for (const userId of userIds) {
    if (findTodos(api, { userId, isOpen: true }).some(todo => todo.businessGroup === businessGroup && todo.code === code)) continue
    const shared = { userId, businessGroup, title, content, expTime, contentData }
    const { id: noticeId, createTime } = sendNotice(api, { ...shared, templateType: noticeType } as NoticeDraft)
    api.world.table('todos').add({ ...shared, code, spaceId, noticeId, createTime, businessStatus: BusinessStatus.PENDING, isDone: false })
  }
}

export function statusOf({ isDone, expTime = Infinity }: Todo): TodoStatus {
  if (isDone) return TodoStatus.DONE
  return expTime < Date.now() ? TodoStatus.OVERDUE : TodoStatus.PENDING
}

/** `isOpen` takes the pending and the overdue ones together. */
export interface TodoFilter { userId: number, spaceId?: number, categoryId?: TodoCategoryId, status?: TodoStatus, isOpen?: boolean }

/** The one query behind every list and count of to-dos. */
export const findTodos = ({ world }: Api, { userId, spaceId, categoryId, status, isOpen }: TodoFilter): Todo[] =>
  world.table('todos').filter(todo => todo.userId === userId
    && (!spaceId || todo.spaceId === spaceId)
    && (!categoryId || kinds[todo.code].categoryId === categoryId)
    && (!status || statusOf(todo) === status)
    && (!isOpen || !todo.isDone))

export function toTodoItem(todo: Todo): TodoItem {
  const { id, code, title, content, expTime, businessStatus, businessGroup, contentData } = todo
  const deadline = formatIfSet(expTime)
  return { id, title, content, status: statusOf(todo), templateType: code, expTime: deadline, businessStatus, businessGroup, contentData }
}

/** Takes back all that one person is asked to do in a space. */
export function endTodosIn(api: Api, userId: number, spaceId: number): void {
  for (const { businessGroup } of findTodos(api, { userId, spaceId, isOpen: true })) endMatter(api, businessGroup, NoticeStatus.VOID, { userId })
}
