import type { BusinessStatus, NoticeCategory, NoticeStatus } from '@/api/notice'
import type { NoticeCode } from '@/api/noticeData'
import type { TodoCode, TodoData } from '@/api/todo'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    notices: Notice
    todos: Todo
  }
}

/** A system message to one person. Its id also serves as its number in the socket's sequence. */
export interface Notice extends Row {
  userId: number
  category: NoticeCategory
  templateType: NoticeCode
  title: string
  content: string
  contentData: object
  createTime: number
  isRead: boolean
  /** The industry in whose own list the notice also stands. There its card has only the kind's `buttonsInIndustry`. */
  industryId?: number
  /** The id of the matter that the notice is about. */
  businessGroup?: number
  businessStatus: BusinessStatus
  status: NoticeStatus
  expTime?: number
}

/** Something that one person is asked to do in one space. */
export interface Todo extends Row {
  userId: number
  spaceId: number
  code: TodoCode
  title: string
  content: string
  contentData: TodoData[TodoCode]
  createTime: number
  expTime?: number
  businessGroup: number
  businessStatus: BusinessStatus
  isDone: boolean
  doneTime?: number
  /** The notice that was sent with it. */
  noticeId: number
}
