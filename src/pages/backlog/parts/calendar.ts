import { chinaClock } from '@/common/date'

/** Days are texts, "YYYY-MM-DD", and weeks begin on Sunday. */
const DAY = 'YYYY-MM-DD'

export type CalendarMode = 'month' | 'week'

export const monthOf = (day: string): string => day.slice(0, 7)

/** The days of the page that shows `day`: its week, or its month filled up to whole weeks. */
export function daysOfPage(day: string, mode: CalendarMode): string[] {
  const first = chinaClock(day).startOf(mode).startOf('week')
  const count = chinaClock(day).endOf(mode).endOf('week').diff(first, 'day') + 1
  return Array.from({ length: count }, (_, i) => first.add(i, 'day').format(DAY))
}

/** The first day of the page before or after. The calendar ends twelve months before today's and eleven after. */
export function turnPage(day: string, mode: CalendarMode, direction: -1 | 1, today: string): string | undefined {
  const turned = chinaClock(day).startOf(mode).add(direction, mode)
  const thisMonth = chinaClock(today).startOf('month')
  const isInside = turned.endOf(mode).isAfter(thisMonth.subtract(12, 'month')) && turned.isBefore(thisMonth.add(12, 'month'))
  return isInside ? turned.format(DAY) : undefined
}
