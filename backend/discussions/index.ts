import type { Area } from '../core/area.ts'
import { discussionCalls } from './discussionCalls.ts'
import { ownDiscussionGroups, replaceLeavingPromoters } from './discussions.ts'
import { formCalls } from './formCalls.ts'
import { questionCalls } from './questionCalls.ts'
import { seedDiscussions } from './seed.ts'
import { toolCalls } from './toolCalls.ts'
import { endScoresOnTime, followDiscussionVotes } from './tools.ts'

declare module '../core/area.ts' {
  interface Demo { discussions: ReturnType<typeof seedDiscussions> }
}

export const discussions: Area = {
  starts: [ownDiscussionGroups, replaceLeavingPromoters, discussionCalls, toolCalls, questionCalls, formCalls, followDiscussionVotes, endScoresOnTime],
  seed: (api, demo) => { demo.discussions = seedDiscussions(api, demo) },
}
