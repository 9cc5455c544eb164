import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { VoteStatus } from './vote'

/** The state of a discussion's vote or score. */
export const ToolStatus = { RUNNING: 0, ENDED: 1 } as const
export type ToolStatus = typeof ToolStatus[keyof typeof ToolStatus]

/** The field `myStatus`: the user's part in a vote, and in a score. */
export const VoterStatus = { NOT_INVITED: 0, WAITING: 1, AGREED: 2, OPPOSED: 3 } as const
export type VoterStatus = typeof VoterStatus[keyof typeof VoterStatus]
export const ScorerStatus = { NOT_INVITED: 0, WAITING: 1, SCORED: 2 } as const
export type ScorerStatus = typeof ScorerStatus[keyof typeof ScorerStatus]

export const FormTemplate = { FINANCIAL_PRODUCT: 0, PROJECT_INFORMATION: 1 } as const
export type FormTemplate = typeof FormTemplate[keyof typeof FormTemplate]

/** What the votes, scores and forms of a discussion have in common. */
interface Tool { id: number, createTime: string }

export interface DiscussionVote extends Tool {
  /** The vote of the shared vote service behind it. */
  voteId: number
  voteQuestion: string
  voteStatus: ToolStatus
  overTime: string
  myStatus: VoterStatus
  supportCount: number
  opposeCount: number
  promoterAvatar: string
}

export interface DiscussionScore extends Tool {
  scoreQuestion: string
  scoreStatus: ToolStatus
  overTime: string
  myStatus: ScorerStatus
  myScore?: number
  compositeScore?: number
  /** How many of the invited have scored. */
  supportCount: number
  totalVoters: number
  promoterAvatar: string
}

export interface DiscussionForm extends Tool {
  fileName: string
  /** Some back ends write the code as a text. */
  fileTemplateId: FormTemplate | string
  userAvatar: string
}

export type ToolPaging = Paging & { discussionId?: Id }
/** One page of the running or of the ended ones, and how many there are of both. */
export interface ToolPage<Row> { pageDataResp: Rows<Row>, goingNum: number, finishedNum: number }

export const findVotes = call.post<ToolPaging & { voteStatus: ToolStatus }, ToolPage<DiscussionVote>>('/zanth-core-biz/discussion-vote/pageToolList')
export const findScores = call.post<ToolPaging & { scoreStatus: ToolStatus }, ToolPage<DiscussionScore>>('/zanth-core-biz/discussion-score/pageToolList')
export const findForms = call.post<ToolPaging, Rows<DiscussionForm>>('/zanth-core-biz/discussion-file-online/pageList')

export const getDiscussionVote = call.get<{ id: Id }, DiscussionVote>('/zanth-core-biz/discussion-vote/get/:id')
export const getDiscussionScore = call.get<{ id: Id }, DiscussionScore>('/zanth-core-biz/discussion-score/get/:id')

export const AccessStatus = { OPEN: 0, LEFT_SPACE: 1, LEFT_DISCUSSION: 2, ENDED: 3 } as const
export type AccessStatus = typeof AccessStatus[keyof typeof AccessStatus]

/** Whether someone who was asked to take part can still open a tool. */
export interface ToolAccess {
  status: AccessStatus
  spaceName?: string
  discussionName?: string
  /** The outcome of an ended vote. Anything but PASSED and FAILED is no result. */
  voteStatus?: VoteStatus
  /** The outcome of an ended score. */
  score?: number
}
/** `businessId` is the discussion's vote, score or form. */
export interface ToolPlace { spaceId: Id, discussionId: Id, businessId: Id }
export const checkVoteAccess = call.post<ToolPlace, ToolAccess>('/zanth-core-biz/discussion-vote/voteStatusCheck')
export const checkScoreAccess = call.post<ToolPlace, ToolAccess>('/zanth-core-biz/discussion-score/scoreStatusCheck')
export const checkFormAccess = call.post<ToolPlace, ToolAccess>('/zanth-core-biz/discussion-file-online/scoreStatusCheck')
