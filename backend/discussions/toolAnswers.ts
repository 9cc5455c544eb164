import { ScorerStatus, ToolStatus, VoterStatus, type DiscussionForm, type DiscussionScore, type DiscussionVote } from '@/api/discussion'
import { VoteOption, VoteStatus, type Vote } from '@/api/vote'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { ballotOf, isRunning, toVote, voteOn } from '../votes/votes.ts'
import type { DiscussionTool, FormOfDiscussion, ScoreOfDiscussion, VoteOfDiscussion } from './records.ts'

const avatarOf = ({ world }: Api, { userId }: DiscussionTool) => world.table('users').get(userId)!.headImageUrl

const voterStatuses = { [VoteOption.NONE]: VoterStatus.WAITING, [VoteOption.AGREE]: VoterStatus.AGREED, [VoteOption.OPPOSE]: VoterStatus.OPPOSED }

export function toDiscussionVote(api: Api, tool: VoteOfDiscussion, userId: number): DiscussionVote {
  const vote = voteOn(api, tool.id)!
  const { supportCount, opposeCount, expireTime } = toVote(vote)
  const ballot = ballotOf(vote, userId)
  return {
    id: tool.id,
    voteId: vote.id,
    voteQuestion: tool.voteQuestion,
    voteStatus: isRunning(vote) ? ToolStatus.RUNNING : ToolStatus.ENDED,
    overTime: expireTime,
    myStatus: ballot ? voterStatuses[ballot.optionType] : VoterStatus.NOT_INVITED,
    supportCount,
    opposeCount,
    promoterAvatar: avatarOf(api, tool),
    createTime: formatTime(tool.createTime),
  }
}

/** The rates decide, and equal rates are no result. */
export function outcomeOf({ supportRate, opposeRate }: Vote): VoteStatus {
  if (supportRate === opposeRate) return VoteStatus.ENDED
  return supportRate > opposeRate ? VoteStatus.PASSED : VoteStatus.FAILED
}

const scoresOf = ({ scorers }: ScoreOfDiscussion) => scorers.flatMap(({ score }) => score ?? [])

/** The mean of the given scores to one decimal, once the scoring has ended. */
export function compositeScoreOf(tool: ScoreOfDiscussion): number | undefined {
  const scores = scoresOf(tool)
  if (!tool.isEnded || !scores.length) return
  const sum = scores.reduce((total, score) => total + score)
  return Math.round(sum / scores.length * 10) / 10
}

export function toDiscussionScore(api: Api, tool: ScoreOfDiscussion, userId: number): DiscussionScore {
  const scorer = tool.scorers.find(row => row.userId === userId)
  const scorerStatus = scorer?.score === undefined ? ScorerStatus.WAITING : ScorerStatus.SCORED
  return {
    id: tool.id,
    scoreQuestion: tool.scoreQuestion,
    scoreStatus: tool.isEnded ? ToolStatus.ENDED : ToolStatus.RUNNING,
    overTime: formatTime(tool.expireTime),
    myStatus: scorer ? scorerStatus : ScorerStatus.NOT_INVITED,
    myScore: scorer?.score,
    compositeScore: compositeScoreOf(tool),
    supportCount: scoresOf(tool).length,
    totalVoters: tool.scorers.length,
    promoterAvatar: avatarOf(api, tool),
    createTime: formatTime(tool.createTime),
  }
}

export function toForm(api: Api, tool: FormOfDiscussion): DiscussionForm {
  const { id, fileName, fileTemplateId, createTime } = tool
  return { id, fileName, fileTemplateId, userAvatar: avatarOf(api, tool), createTime: formatTime(createTime) }
}
