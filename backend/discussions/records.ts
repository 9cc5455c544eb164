import type { FormContent, FormTemplate } from '@/api/discussionTool'
import type { Scores } from '@/api/scoreTable'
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
export interface VoteOfDiscussion extends DiscussionTool { voteQuestion: string, description: string }

/** The points of every item of the scoring table, and a comment. */
export interface Sheet { scores: Scores, evaluate: string }

export interface ScoreOfDiscussion extends DiscussionTool {
  scoreQuestion: string
  description: string
  expireTime: number
  isEnded: boolean
  /** One for each invited person. `sheet` is there once it has been filed. */
  scorers: { id: number, userId: number, sheet?: Sheet & { time: number } }[]
}

export interface FormOfDiscussion extends DiscussionTool { fileName: string, fileTemplateId: FormTemplate, fileContent: FormContent }
