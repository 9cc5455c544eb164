import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    ballots: Ballot
    discussions: Discussion
    discussionVotes: VoteOfDiscussion
    discussionScores: ScoreOfDiscussion
    discussionForms: FormOfDiscussion
  }
}

/** A question to chosen members of a space, open until it expires. 1 agrees, 2 opposes. */
export interface Ballot extends Row { spaceId: number, createTime: number, expires: number, voters: number[], answers: { [userId: number]: 1 | 2 } }

/** A channel of a space in which chosen members deliberate. */
export interface Discussion extends Row { name: string, spaceId: number, groupId: number, channelId: number, isEnded: boolean }

/** What the members of a discussion decide or fill in together. */
export interface DiscussionTool extends Row { discussionId: number, userId: number, createTime: number }

export interface VoteOfDiscussion extends DiscussionTool { voteId: number, voteQuestion: string }

export interface ScoreOfDiscussion extends DiscussionTool { scoreQuestion: string, expires: number, voters: number[], scores: { [userId: number]: number } }

export interface FormOfDiscussion extends DiscussionTool { fileName: string, fileTemplateId: 0 | 1 }
