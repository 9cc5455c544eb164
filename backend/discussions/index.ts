import type { Area } from '../core/area.ts'
import { ownDiscussionGroups } from './discussions.ts'
import { seedDiscussions } from './seed.ts'
import { toolCalls } from './toolCalls.ts'
import { endScoresOnTime } from './tools.ts'

declare module '../core/area.ts' {
  interface Demo { discussions: ReturnType<typeof seedDiscussions> }
}

export const discussions: Area = {
  starts: [ownDiscussionGroups, toolCalls, endScoresOnTime],
  seed: (api, demo) => { demo.discussions = seedDiscussions(api, demo) },
}
