/*
 * Answers the to-do calls of the API. Apart from the fixed list of categories, each answer is
 * built from findTodos for the calling user. The day views pass its result through groupByDay,
 * which sorts the to-dos, gathers them under a formatted date and turns them into items, while the
 * counts take the length of the result. Nothing is stored here: day and status follow from the
 * clock at each call, so a to-do can turn from pending to overdue between two calls.
 */
import {
  findTodoDays,
  getCalendarDays,
  getOverdueTodos,
  getSpaceTodos,
  getTodoCategories,
  getTodosOfDay,
  getTodoStatistics,
  TodoCategoryId,
  TodoDirection,
  TodoStatus,
  type TodoDayGroup,
} from '@/api/todo'
import { formatDate, formatWeekday } from '@/common/date'
import { pageOf } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Todo } from './records.ts'
import { findTodos, toTodoItem, type TodoFilter } from './todos.ts'

const { TASK, VOTE, CHECK, APPROVAL, SCORING, SIGNING } = TodoCategoryId
const categoryTitles = { [TASK]: '任务', [VOTE]: '投票', [CHECK]: '验收', [APPROVAL]: '审批', [SCORING]: '评分', [SIGNING]: '签约' }

/** A to-do without a deadline never becomes overdue, so nothing would point to it on a past day. It stands on today until it is done. */
const timeOf = ({ expTime, doneTime }: Todo, now: number) => expTime ?? doneTime ?? now

/** The earliest day comes first, and within a day what is still open. Of to-dos with the same time the newest leads. */
function groupByDay(todos: Todo[]): TodoDayGroup[] {
  const days = new Map<string, Todo[]>()
  // One moment serves the whole sort and grouping, so to-dos without any time compare as equal and
  // share a day even if midnight passes meanwhile.
  const now = Date.now()
  // A Map keeps the order of insertion, so sorting the to-dos first is what puts the days in
  // order. toSorted leaves the given array as it was.
  for (const todo of todos.toSorted((a, b) => timeOf(a, now) - timeOf(b, now) || b.createTime - a.createTime)) {
    const day = formatDate(timeOf(todo, now))
    if (!days.has(day)) days.set(day, [])
    days.get(day)!.push(todo)
  }
  // The sort is stable and open to-dos count as 0, done ones as 1, so each half keeps its order by
  // time. A day exists only if it has a to-do, so taskList is never empty.
  return [...days].map(([expDate, ofDay]) => ({
    expDate,
    weekday: formatWeekday(expDate),
    unTaskCount: ofDay.filter(({ isDone }) => !isDone).length,
    taskList: ofDay.sort((a, b) => Number(a.isDone) - Number(b.isDone)).map(toTodoItem),
  }))
}

export function todoCalls(api: Api): void {
  const inSpace = { spaceId: read.optional(read.id) }
  const findDays = (filter: TodoFilter) => groupByDay(findTodos(api, filter))

  api.answer(getTodoCategories, {}, () => Object.values(TodoCategoryId).map(id => ({ id, title: categoryTitles[id] })))

  // Paging counts days, not to-dos, so a page can hold more to-dos than pageSize.
  api.answer(findTodoDays, {
    ...inSpace,
    ...read.paging,
    categoryId: read.optional(read.oneOf(TodoCategoryId)),
    status: read.optional(read.oneOf(TodoStatus)),
    type: read.oneOf(TodoDirection),
  }, (user, { type, current, pageSize, ...filter }) => {
    const today = formatDate(Date.now())
    const days = findDays({ ...filter, userId: user.id })
    if (type === TodoDirection.LATER) return pageOf(days.filter(({ expDate }) => expDate >= today), { current, pageSize })
    // Past days are paged backwards from today, then each page is turned round to read forwards.
    // With past days 1 to 5 and two to a page, the reversed list is 5, 4, 3, 2, 1, so the first
    // page takes 5, 4 and shows 4, 5.
    const page = pageOf(days.filter(({ expDate }) => expDate < today).reverse(), { current, pageSize })
    return { ...page, data: page.data.reverse() }
  })

  api.answer(getOverdueTodos, inSpace, (user, { spaceId }) => findDays({ userId: user.id, spaceId, status: TodoStatus.OVERDUE }))
  api.answer(getTodoStatistics, inSpace, (user, { spaceId }) =>
    ({ expTaskNum: findTodos(api, { userId: user.id, spaceId, status: TodoStatus.OVERDUE }).length }))

  // The date is a month such as 2025-07 and is matched as the beginning of expDate. Only open
  // to-dos are asked for, so each day found has something to do and hasTodoTask can be a constant.
  api.answer(getCalendarDays, { ...inSpace, date: read.text(7).regex(/^\d{4}-\d\d$/) }, (user, { spaceId, date }) =>
    findDays({ userId: user.id, spaceId, isOpen: true })
      .filter(({ expDate }) => expDate.startsWith(date))
      .map(({ expDate, taskList }) => ({ expDate, hasTodoTask: true, hasExpTask: taskList.some(({ status }) => status === TodoStatus.OVERDUE) })))
  // No status is given, so done to-dos are listed too. The data holds one day, or is empty if
  // nothing stands on it.
  api.answer(getTodosOfDay, { ...inSpace, date: read.time }, (user, { spaceId, date }) =>
    ({ data: findDays({ userId: user.id, spaceId }).filter(({ expDate }) => expDate === date) }))

  api.answer(getSpaceTodos, { spaceId: read.id }, (user, { spaceId }) => {
    // A category's tile opens the list of its pending to-dos, so the overdue ones count only on their own tile.
    const count = (filter: Partial<TodoFilter>) => findTodos(api, { userId: user.id, spaceId, status: TodoStatus.PENDING, ...filter }).length
    // The filter is spread after the default status, so OVERDUE replaces PENDING for expTaskCount,
    // which spans all categories, signing included.
    return {
      expTaskCount: count({ status: TodoStatus.OVERDUE }),
      taskCount: count({ categoryId: TASK }),
      unVoteCount: count({ categoryId: VOTE }),
      unCheckCount: count({ categoryId: CHECK }),
      unApprovalCount: count({ categoryId: APPROVAL }),
      unScoringCount: count({ categoryId: SCORING }),
      taskCategoryId: TASK,
      voteCategoryId: VOTE,
      checkCategoryId: CHECK,
      approvalId: APPROVAL,
      scoringId: SCORING,
    }
  })
}
