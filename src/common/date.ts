import dayjs, { type Dayjs } from 'dayjs'
import utc from 'dayjs/plugin/utc.js'

dayjs.extend(utc)

/** A text of the back end ("2025-07-12 18:00:00", "2025-07-12"), or milliseconds. */
export type Time = string | number | Date | null | undefined

/** In milliseconds. */
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** The back end writes Chinese time without naming the zone, and the app shows Chinese time wherever the phone is. */
export const CHINA_OFFSET = 8 * HOUR

/** The moment in milliseconds, or nothing for what is empty or no time. */
export function readTime(time: Time): number | undefined {
  const moment = time ? toMoment(time) : Number.NaN
  return Number.isNaN(moment) ? undefined : moment
}

/** NaN for what is no time. */
function toMoment(time: string | number | Date): number {
  if (typeof time !== 'string' || /^\d{11,}$/.test(time)) return Number(time)
  const namesZone = /:\d\d(\.\d+)?(Z|[+-]\d\d:?\d\d)$/.test(time)
  if (namesZone) return Date.parse(time)
  return /^\d{4}/.test(time) ? dayjs.utc(time).valueOf() - CHINA_OFFSET : Number.NaN
}

/**
 * What a clock in China shows at a moment, for calendar arithmetic and formatting; without an argument, now.
 * Compare it only with other results of this function: its `valueOf` is not the moment.
 */
export function chinaClock(...time: [Time?]): Dayjs {
  const moment = time.length ? readTime(time[0]) : Date.now()
  return dayjs.utc((moment ?? Number.NaN) + CHINA_OFFSET)
}

/** Empty for what is no time. */
export function formatTime(time: Time, pattern = 'YYYY-MM-DD HH:mm:ss'): string {
  const clock = chinaClock(time)
  return clock.isValid() ? clock.format(pattern) : ''
}

export const formatDate = (time: Time): string => formatTime(time, 'YYYY-MM-DD')

export const formatWeekday = (time: Time): string => `星期${'日一二三四五六'.charAt(chinaClock(time).day())}`

/** A text of the back end to the minute. Only receipts show seconds. */
export const withoutSeconds = (time: string | null | undefined): string => time?.replace(/( \d\d:\d\d):\d\d$/, '$1') ?? ''

/** Milliseconds until a moment; 0 when it has passed or is unknown. */
export const timeUntil = (time: Time, now = Date.now()): number => Math.max(0, (readTime(time) ?? now) - now)

export const isThisYear = (time: Time): boolean => chinaClock().isSame(chinaClock(time), 'year')
export const isThisMonth = (time: Time): boolean => chinaClock().isSame(chinaClock(time), 'month')

/** 0 for today, 1 for yesterday, negative for days to come. */
export const daysAgo = (time: Time): number => chinaClock().startOf('day').diff(chinaClock(time).startOf('day'), 'day')

/** A moment as lists show it: 10:24 today, 昨天, 07-12 this year, 2024-11-30 before. */
export function getPostTimeText(time: Time): string {
  const days = daysAgo(time)
  if (days === 0) return formatTime(time, 'HH:mm')
  if (days === 1) return '昨天'
  return formatTime(time, isThisYear(time) ? 'MM-DD' : 'YYYY-MM-DD')
}
