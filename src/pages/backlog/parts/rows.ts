import type { TodoDayGroup, TodoItem } from '@/api/todo'
import { hasCard } from './cards'

/** A day's header or one of its cards. The lists are flat, so that a day with hundreds of to-dos isn't drawn at once. */
export type Row = { key: string, day: TodoDayGroup } | { key: number, todo: TodoItem }

export const toRows = (days: TodoDayGroup[]): Row[] => days.flatMap(day => [
  { key: day.expDate, day },
  ...day.taskList.filter(hasCard).map(todo => ({ key: todo.id, todo })),
])
