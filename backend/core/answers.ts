import { CHINA_OFFSET } from '@/common/date'

/** A refusal that the user reads. */
export class Refusal extends Error {
  constructor(message: string, readonly code = 5000) {
    super(message)
  }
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
