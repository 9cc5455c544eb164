import dayjs from 'dayjs'

type Time = string | number | Date

export const isThisYear = (time: Time): boolean => dayjs().isSame(time, 'year')
export const isThisMonth = (time: Time): boolean => dayjs().isSame(time, 'month')

/** A moment as lists show it: 10:24 today, 昨天, 07-12 this year, 2024-11-30 before. */
export function getPostTimeText(time: Time | null | undefined): string {
  const moment = dayjs(time || null)
  if (!moment.isValid()) return ''
  if (dayjs().isSame(moment, 'day')) return moment.format('HH:mm')
  if (dayjs().subtract(1, 'day').isSame(moment, 'day')) return '昨天'
  return moment.format(isThisYear(moment.valueOf()) ? 'MM-DD' : 'YYYY-MM-DD')
}
