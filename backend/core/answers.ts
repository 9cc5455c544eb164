/** A refusal that the user reads. */
export class Refusal extends Error {
  constructor(message: string, readonly code = 5000) {
    super(message)
  }
}

/** A moment as the back end writes it, in Chinese time. */
export const formatTime = (time: number): string => new Date(time + 8 * 3600_000).toISOString().slice(0, 19).replace('T', ' ')

/** One page of a list. */
export const pageOf = <Row>(rows: Row[], { current = 1, pageSize = 10 }: { current?: number, pageSize?: number }) => ({
  data: rows.slice((current - 1) * pageSize, current * pageSize),
  totalCount: rows.length,
})
