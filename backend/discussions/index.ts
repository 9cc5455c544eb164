import type { Area } from '../core/area.ts'
import { discussionCalls } from './discussionCalls.ts'
import { seedDiscussions } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { discussions: ReturnType<typeof seedDiscussions> }
}

export const discussions: Area = {
  starts: [discussionCalls],
  seed: (api, demo) => { demo.discussions = seedDiscussions(api) },
}
