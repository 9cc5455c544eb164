import type { Span } from '@/api/stage'
import { DAY, readTime, type Time } from '@/common/date'
import { Refusal } from '../core/answers.ts'

/** The days of a period, how many of them have begun, and how many have begun since its end. All are 0 while a time is missing. */
export function countDays(start: Time, end: Time, now = Date.now()): { all: number, passed: number, overdue: number } {
  const [from, to] = [readTime(start), readTime(end)]
  if (!from || !to || to < from) return { all: 0, passed: 0, overdue: 0 }
  const daysBetween = (earlier: number, later: number) => Math.max(0, Math.ceil((later - earlier) / DAY))
  const all = Math.max(1, daysBetween(from, to))
  return { all, passed: Math.min(all, daysBetween(from, now)), overdue: daysBetween(to, now) }
}

/** Work has both of its times or none. */
export function checkSpan({ startTime, endTime }: Span): void {
  if (!startTime !== !endTime) throw new Refusal('请将时间填写完整')
  if (startTime && readTime(endTime)! < readTime(startTime)!) throw new Refusal('结束时间不能早于开始时间')
}
