import type { Area } from '../core/area.ts'
import { noticeCalls } from './noticeCalls.ts'
import { seedNotices } from './seed.ts'
import { todoCalls } from './todoCalls.ts'
import { endTodosOnLeaving } from './todos.ts'

declare module '../core/area.ts' {
  interface Demo { notices: ReturnType<typeof seedNotices> }
}

export const notices: Area = {
  starts: [noticeCalls, todoCalls, endTodosOnLeaving],
  seed: (api, demo) => { demo.notices = seedNotices(api, demo) },
}
