import type { Span } from '@/api/stage'
import { formatTime } from '@/common/date'

/** "2026.07.01-2026.07.31", or nothing while a time is missing. A time that can't be read is shown as it came. */
export function spanText({ startTime, endTime }: Span): string {
  return startTime && endTime ? [startTime, endTime].map(time => formatTime(time, 'YYYY.MM.DD') || time).join('-') : ''
}
