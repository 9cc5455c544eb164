import { call, type Id, type Paging } from '@/common/call'
import type { BusinessStatus } from './notice'
import type { ContractData, NoticeData, OrderData, TaskData } from './noticeData'

/** An overdue to-do still waits to be handled. */
export const TodoStatus = { PENDING: 1, DONE: 2, OVERDUE: 3 } as const
export type TodoStatus = typeof TodoStatus[keyof typeof TodoStatus]

export const TodoCategoryId = { TASK: 1, VOTE: 2, CHECK: 3, APPROVAL: 4, SCORING: 5, SIGNING: 6 } as const
export type TodoCategoryId = typeof TodoCategoryId[keyof typeof TodoCategoryId]

/** These to-dos have the same code and data as the notice that comes with them. */
type SameAsNotice = 'KJSZXG' | 'TPYISH' | 'TPZLR' | 'YCTPZLR' | 'TPAYCKJ' | 'TPBYCJK' | 'SQJEKJ' | 'PFFQYS' | 'QYSHXG' | 'HYDQR' | 'HYDSC'

/** Every kind of to-do by its `templateType`, with the `contentData` that its card reads. */
export interface TodoData extends Pick<NoticeData, SameAsNotice> {
  /** Carry out a task. */
  TSEXP: TaskData
  /** Check a task. */
  TSIVP: TaskData
  /** Sign a contract at the signing provider. */
  THDQZ: ContractData
  /** Approve a pay order. */
  SPFKSQ: OrderData
  /** Pay an order. */
  PAYQR: OrderData
  /** Handle a refund. */
  PAYTK: OrderData
}
export type TodoCode = keyof TodoData

export interface TodoItem<Code extends TodoCode = TodoCode> {
  id: number
  title: string
  content: string
  status: TodoStatus
  templateType: Code
  /** The deadline as a date and time. */
  expTime?: string
  businessStatus: BusinessStatus
  businessGroup: number
  contentData: TodoData[Code]
}

/** The counts of the user's to-dos in a space, and the to-do centre's category for each kind. */
export type SpaceTodos = Partial<Record<
  | 'taskCount' | 'expTaskCount' | 'unVoteCount' | 'unCheckCount' | 'unApprovalCount' | 'unScoringCount'
  | 'taskCategoryId' | 'voteCategoryId' | 'checkCategoryId' | 'approvalId' | 'scoringId',
  number
>>
export const getSpaceTodos = call.post<{ spaceId: Id }, SpaceTodos | null>('/zanth-system/app/todo/spaceTodoTaskStatistics')

/** The to-dos of one day. A to-do stands on the day of its deadline, or without one on today until the day that it is done. */
export interface TodoDayGroup {
  expDate: string
  weekday: string
  /** How many of them are still open. */
  unTaskCount?: number
  taskList: TodoItem[]
}
export interface TodoCategory { id: number, title: string }
export interface TodoCalendarDay { expDate: string, hasTodoTask: boolean, hasExpTask: boolean }

/** Null stands for all spaces, categories or states. */
export interface TodoFilter { spaceId: Id | null, categoryId: number | null, status: TodoStatus | null }
type InSpace = Pick<TodoFilter, 'spaceId'>

/** The first page of later days begins today, and the first page of earlier days ends yesterday. */
export const TodoDirection = { EARLIER: 1, LATER: 2 } as const
export type TodoDirection = typeof TodoDirection[keyof typeof TodoDirection]

export const findTodoDays = call.post<TodoFilter & Paging & { type: TodoDirection }, { data?: TodoDayGroup[] } | null>('/zanth-system/app/todo/todoTaskPage')
export const getTodoCategories = call.post<void, TodoCategory[]>('/zanth-system/app/todoCategory/list')
export const getTodoStatistics = call.post<InSpace, { expTaskNum?: number } | null>('/zanth-system/app/todo/statistics')
export const getOverdueTodos = call.post<InSpace, TodoDayGroup[] | null>('/zanth-system/app/todo/todoExpTaskPage')
/** `date` is a month, "2026-07". */
export const getCalendarDays = call.post<InSpace & { date: string }, TodoCalendarDay[] | null>('/zanth-system/app/todo/calendarTodo')
export const getTodosOfDay = call.post<InSpace & { date: string }, { data?: TodoDayGroup[] } | null>('/zanth-system/app/todo/calendarTodoTaskList')
