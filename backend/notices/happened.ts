import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'

/** Lets something happen in the past of the demo world: its notices bear that time, and those older than a day have been read. */
export function happened({ world }: Api, hoursAgo: number, what: () => unknown): void {
  const before = world.takeId()
  what()
  for (const notice of world.table('notices').filter(({ seqNo }) => seqNo > before)) {
    Object.assign(notice, { date: formatTime(Date.now() - hoursAgo * 3600_000).slice(0, 16), isRead: hoursAgo > 24 })
  }
}
