import { HOUR } from '@/common/date'

const realNow = Date.now

/**
 * Lets something happen in the past of the demo world. The clock stands back while `what` runs, so every record, notice and deadline
 * that it makes bears that time. Only for seeds, and `what` must not wait for anything.
 */
export function happened<Result>(hoursAgo: number, what: () => Result): Result {
  const clock = Date.now
  Date.now = () => realNow() - Math.round(hoursAgo * HOUR)
  try {
    return what()
  }
  finally {
    Date.now = clock
  }
}

export const daysAgo = <Result>(days: number, what: () => Result): Result => happened(24 * days, what)
