import { get, path, post } from '@/common/request'
import type { Rows } from '@/common/call'

/** What the votes, scores and forms of a discussion have in common. */
interface Tool { id: number, createTime: string }

export interface DiscussionVote extends Tool {
  /** The vote behind it. */
  voteId: number
  voteQuestion: string
  /** 0 running. Any other has ended. */
  voteStatus: number
  overTime: string
  /** 0 not invited, 1 not yet voted, 2 agreed, 3 opposed. */
  myStatus: number
  supportCount: number
  opposeCount: number
  promoterAvatar: string
}

export interface DiscussionScore extends Tool {
  scoreQuestion: string
  /** 0 running. Any other has ended. */
  scoreStatus: number
  overTime: string
  /** 0 not invited, 1 not yet scored, 2 scored. */
  myStatus: number
  myScore?: number
  compositeScore?: number
  /** How many of the invited have scored. */
  supportCount: number
  totalVoters: number
  promoterAvatar: string
}

export interface DiscussionForm extends Tool {
  fileName: string
  /** 0 financial product, 1 project information. Some back ends write a text. */
  fileTemplateId: number | string
  userAvatar: string
}

/** Which of a discussion's tools: the running ones (0) or the ended ones (1). */
export interface ToolQuery { discussionId?: number, status: number, current: number }
/** `counts`: how many run, and how many have ended. */
export interface ToolPage<Row> extends Rows<Row> { counts?: number[] }

const pageSize = 10

async function findTools<Row>(kind: 'vote' | 'score', { status, ...query }: ToolQuery): Promise<ToolPage<Row>> {
  const { pageDataResp, goingNum, finishedNum } = await post<{ pageDataResp: Rows<Row>, goingNum: number, finishedNum: number }>(
    `/v1-zanth/zanth-core-biz/discussion-${kind}/pageToolList`,
    { pageSize, ...query, [`${kind}Status`]: status },
  )
  const counts = [goingNum, finishedNum]
  return { data: pageDataResp.data, totalCount: counts[status]!, counts }
}
export const findVotes = (query: ToolQuery) => findTools<DiscussionVote>('vote', query)
export const findScores = (query: ToolQuery) => findTools<DiscussionScore>('score', query)
export const findForms = ({ discussionId, current }: ToolQuery): Promise<ToolPage<DiscussionForm>> =>
  post('/v1-zanth/zanth-core-biz/discussion-file-online/pageList', { pageSize, current, discussionId })

export const getDiscussionVote = (id: number | string) => get<DiscussionVote>(path`/v1-zanth/zanth-core-biz/discussion-vote/get/${id}`)
export const getDiscussionScore = (id: number | string) => get<DiscussionScore>(path`/v1-zanth/zanth-core-biz/discussion-score/get/${id}`)

/** Whether the user may still open a tool: 0 yes, 1 no longer in the space, 2 no longer in the discussion, 3 it has ended. */
export interface ToolAccess {
  status: number
  spaceName?: string
  discussionName?: string
  /** How a vote has ended: 1 passed, 2 not. */
  voteStatus?: number
  /** How a score has ended. */
  score?: number
}
const accessChecks = {
  vote: 'discussion-vote/voteStatusCheck',
  score: 'discussion-score/scoreStatusCheck',
  form: 'discussion-file-online/scoreStatusCheck',
}
export const checkToolAccess = (tool: keyof typeof accessChecks, place: { spaceId: number, discussionId: number, businessId: number }) =>
  post<ToolAccess>(`/v1-zanth/zanth-core-biz/${accessChecks[tool]}`, place)
