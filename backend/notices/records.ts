import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    notices: Notice
    todos: Todo
  }
}

/** A system message to one person. */
export interface Notice extends Row {
  userId: number
  /** The `pageCode` of its category. */
  category: string
  seqNo: number
  title: string
  date: string
  content: string
  templateType: string
  isRead: boolean
  industryId?: number
  /** What the message is about: an invitation, an application, a vote. */
  businessGroup?: number
  /** 0 pending, 1 agreed, 2 refused. */
  businessStatus: number
  /** 1 open, 2 no longer valid, 3 expired. */
  status: number
  contentData: { [field: string]: unknown }
  expTime?: number
}

/** Something that waits for one person in one space. */
export interface Todo extends Row {
  userId: number
  spaceId: number
  category: 'task' | 'vote' | 'check' | 'approval' | 'scoring'
  title: string
  due: number
  isDone: boolean
}
