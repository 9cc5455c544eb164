import type { Area } from '../core/area.ts'
import { discussionCalls } from './discussionCalls.ts'
import { ownDiscussionGroups, replaceLeavingPromoters } from './discussions.ts'
import { formCalls } from './formCalls.ts'
import { questionCalls } from './questionCalls.ts'
import { toolCalls } from './toolCalls.ts'
import { endScoresOnTime, followDiscussionVotes } from './tools.ts'

export const discussions: Area = [
  ownDiscussionGroups,
  replaceLeavingPromoters,
  discussionCalls,
  toolCalls,
  questionCalls,
  formCalls,
  followDiscussionVotes,
  endScoresOnTime,
]
