import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { SheetScores } from './scoreTable'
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

/** The durations that a vote or a score can have. */
export const countdownMinutes = [5, 10, 15, 20, 30, 45, 60, 90, 120] as const

/** Someone who is asked to take part. `isManager` marks who asks. */
export interface Participant { userId: number, userName?: string, userAvatar?: string, isManager?: boolean }

/** What the votes, scores and forms of a discussion have in common. */
interface Tool { id: number, createTime: string }

export interface DiscussionVote extends Tool {
  /** The vote of the shared vote service behind it. */
  voteId: number
  voteQuestion: string
  description: string
  voteStatus: ToolStatus
  overTime: string
  myStatus: VoterStatus
  supportCount: number
  opposeCount: number
  promoterAvatar: string
}

/** One invited person's entry. Its `id` names his sheet. */
export interface ScoreEntry {
  id: number
  userName: string
  userAvatar: string
  optionType: ScoreEntryType
  score?: number
  userEvaluate?: string
  executeTime?: string
}
export const ScoreEntryType = { WAITING: 0, SCORED: 1 } as const
export type ScoreEntryType = typeof ScoreEntryType[keyof typeof ScoreEntryType]

export interface DiscussionScore extends Tool {
  scoreQuestion: string
  description: string
  scoreStatus: ToolStatus
  overTime: string
  myStatus: ScorerStatus
  myScore?: number
  compositeScore?: number
  /** How many of the invited have scored. */
  supportCount: number
  totalVoters: number
  scoreList: ScoreEntry[]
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

/** What starts a vote or a score, beside its title and its people. `countdown` is in minutes. */
export interface QuestionSettings { discussionId: Id, description: string, countdown: number, countdownText: string }
export const createDiscussionVote = call.postNew<QuestionSettings & { voteQuestion: string, voteUsers: Participant[] }, DiscussionVote>(
  '/zanth-core-biz/discussion-vote/create',
)
export const createDiscussionScore = call.postNew<
  QuestionSettings & { scoreQuestion: string, voteStrategyId: number, scoreUsers: Participant[] },
  DiscussionScore
>('/zanth-core-biz/discussion-score/create')

/** Despite its name, `itemsUnScore` is the number of all items. */
interface ScoreData extends Partial<SheetScores> { evaluate: string, scoreQuestion?: string, itemsUnScore?: number }
export const fileScoreSheet = call.postOnce<{ scoreId: Id, voteStrategyId: number, scoreData: ScoreData }>('/zanth-core-biz/discussion-score/execute')
export const getScoreSheet = call.post<{ type: 0, scoreMemberId: Id }, SheetScores & { evaluate: string, userName: string, userAvatar: string }>(
  '/zanth-core-biz/discussion-score/getUserScore',
)

/** The text of each field, by its key. */
export type FormContent = Record<string, string>
/** `userId` has created the form. */
export interface FilledForm extends DiscussionForm { discussionId?: number, userId: number, fileContent: FormContent }
interface FormDraft { fileName: string, fileType: 0, discussionId?: Id, fileTemplateId: FormTemplate, fileContent: FormContent }

export const getDiscussionForm = call.get<{ id: Id }, FilledForm>('/zanth-core-biz/discussion-file-online/get/:id')
export const createDiscussionForm = call.postNew<FormDraft, DiscussionForm>('/zanth-core-biz/discussion-file-online/create')
/** Without `fileContent` it only renames the form. */
export const saveDiscussionForm = call.put<Partial<FormDraft> & { id: Id, fileName: string, fileType: 0 }>('/zanth-core-biz/discussion-file-online/modify')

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
