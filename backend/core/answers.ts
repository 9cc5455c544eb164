import { SUBMITTED_ANEW } from '@/api/submission'
import type { Id } from '@/common/call'
import { CHINA_OFFSET } from '@/common/date'

/** A refusal that the user reads. */
export class Refusal extends Error {
  constructor(message: string, readonly code = 5000) {
    super(message)
  }
}

/** A verdict counts only for the submission that the reviewer has seen. An older app doesn't name it. */
export function mustHaveSeen(submission: Id | undefined, seen: Id | undefined): void {
  if (seen !== undefined && seen !== submission) throw new Refusal(SUBMITTED_ANEW)
}

/** A moment as the back end writes it, in Chinese time. */
export const formatTime = (time: number): string => new Date(time + CHINA_OFFSET).toISOString().slice(0, 19).replace('T', ' ')
export const formatMinute = (time: number): string => formatTime(time).slice(0, 16)
export const formatDay = (time: number): string => formatTime(time).slice(0, 10)
export const formatIfSet = (time?: number): string | undefined => time ? formatTime(time) : undefined

/** One page of a list. */
export const pageOf = <Row>(rows: Row[], { current = 1, pageSize = 10 }: { current?: number, pageSize?: number }) => ({
  data: rows.slice((current - 1) * pageSize, current * pageSize),
  totalCount: rows.length,
})
