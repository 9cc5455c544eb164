import { TodoStatus, type TodoItem } from '@/api/todo'
import { HOUR, MINUTE, timeUntil } from '@/common/date'
import type { Tone } from '@/common/tone'

export interface Badge { text: string, tone: Tone }

const twoDigits = (count: number) => String(Math.floor(count)).padStart(2, '0')

/** The back end may still call a to-do pending when its time has run out on the screen. */
export const isOverdue = ({ status, expTime }: Pick<TodoItem, 'status' | 'expTime'>, now: number): boolean =>
  status === TodoStatus.OVERDUE || (status === TodoStatus.PENDING && !!expTime && timeUntil(expTime, now) === 0)

/** The state at the right of a card's title. With `countsDays` a far deadline reads as a number of days. */
export function getBadge(todo: Pick<TodoItem, 'status' | 'expTime'>, now: number, countsDays = false): Badge | undefined {
  if (isOverdue(todo, now)) return { text: '已超时', tone: 'danger' }
  if (todo.status === TodoStatus.DONE) return { text: '已完成', tone: 'success' }
  if (todo.status !== TodoStatus.PENDING || !todo.expTime) return
  const left = timeUntil(todo.expTime, now)
  const hours = Math.floor(left / HOUR)
  const isUrgent = hours <= 24
  if (countsDays && !isUrgent) return { text: `${Math.ceil(hours / 24)}天后`, tone: 'brand' }
  return { text: [hours, left % HOUR / MINUTE, left % MINUTE / 1000].map(twoDigits).join(':'), tone: isUrgent ? 'warning' : 'brand' }
}
