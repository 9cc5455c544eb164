import { chinaClock, daysAgo, isThisYear, MINUTE } from '@/common/date'

const gap = 5 * MINUTE

/** The time line above a message. Only the first message after a pause gets one. */
export function getTimeLine(time: number, previous: number | undefined): string {
  if (previous && time - previous < gap) return ''
  const moment = chinaClock(time)
  const hour = moment.format('HH:mm')
  const days = daysAgo(time)
  if (days === 0) return hour
  if (days === 1) return `昨天 ${hour}`
  return `${moment.format(isThisYear(time) ? 'MM-DD' : 'YYYY-MM-DD')} ${hour}`
}
