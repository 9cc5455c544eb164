import type { FormTemplate } from '@/api/discussion'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    discussions: Discussion
    discussionVotes: VoteOfDiscussion
    discussionScores: ScoreOfDiscussion
    discussionForms: FormOfDiscussion
  }
}

declare module '../core/deadlines.ts' {
  interface DeadlineKinds { discussionScore: true }
}

/** A channel of a space in which chosen members deliberate. */
export interface Discussion extends Row {
  name: string
  spaceId: number
  nodeId: number
  promoterId: number
  groupId: number
  channelId: number
  createTime: number
  isEnded: boolean
}

/** What the members of a discussion decide or fill in together. `userId` has started it. */
export interface DiscussionTool extends Row { discussionId: number, userId: number, createTime: number }

/** Its voters and its state are those of the vote that `voteOn` finds for its id. */
export interface VoteOfDiscussion extends DiscussionTool { voteQuestion: string }

export interface ScoreOfDiscussion extends DiscussionTool {
  scoreQuestion: string
  expireTime: number
  isEnded: boolean
  /** One for each invited person. `score` is there once it has been given. */
  scorers: { userId: number, score?: number }[]
}

export interface FormOfDiscussion extends DiscussionTool { fileName: string, fileTemplateId: FormTemplate }
