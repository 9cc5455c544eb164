import { ScoreEntryType, ScorerStatus, ToolStatus, VoterStatus } from '@/api/discussionTool'
import type { DiscussionForm, DiscussionScore, DiscussionVote, ScoreEntry } from '@/api/discussionTool'
import { sumScores } from '@/api/scoreTable'
import { VoteOption } from '@/api/vote'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { Spaces } from '../spaces/spaces.ts'
import { ballotOf, isRunning, toVote, voteOn } from '../votes/votes.ts'
import type { DiscussionTool, FormOfDiscussion, ScoreOfDiscussion, VoteOfDiscussion } from './records.ts'

/** A participant as the discussion's space shows him. */
export const participantOf = (api: Api, { discussionId }: DiscussionTool, userId: number) =>
  new Spaces(api).personIn(api.world.table('discussions').get(discussionId)!.spaceId, userId)

const avatarOf = (api: Api, tool: DiscussionTool) => participantOf(api, tool, tool.userId).headImageUrl

const voterStatuses = { [VoteOption.NONE]: VoterStatus.WAITING, [VoteOption.AGREE]: VoterStatus.AGREED, [VoteOption.OPPOSE]: VoterStatus.OPPOSED }

export function toDiscussionVote(api: Api, tool: VoteOfDiscussion, userId: number): DiscussionVote {
  const vote = voteOn(api, tool.id)!
  const { supportCount, opposeCount, expireTime } = toVote(vote)
  const ballot = ballotOf(vote, userId)
  return {
    id: tool.id,
    voteId: vote.id,
    voteQuestion: tool.voteQuestion,
    description: tool.description,
    voteStatus: isRunning(vote) ? ToolStatus.RUNNING : ToolStatus.ENDED,
    overTime: expireTime,
    myStatus: ballot ? voterStatuses[ballot.optionType] : VoterStatus.NOT_INVITED,
    supportCount,
    opposeCount,
    promoterAvatar: avatarOf(api, tool),
    createTime: formatTime(tool.createTime),
  }
}

/** The total of each filed sheet. */
export const totalsOf = ({ scorers }: ScoreOfDiscussion): number[] => scorers.flatMap(({ sheet }) => sheet ? sumScores(sheet.scores) : [])

/** The mean of the given scores to one decimal, once the scoring has ended. */
export function compositeScoreOf(tool: ScoreOfDiscussion): number | undefined {
  const scores = totalsOf(tool)
  if (!tool.isEnded || !scores.length) return
  const sum = scores.reduce((total, score) => total + score)
  return Math.round(sum / scores.length * 10) / 10
}

function toScoreEntry(api: Api, tool: ScoreOfDiscussion, { id, userId, sheet }: ScoreOfDiscussion['scorers'][number]): ScoreEntry {
  const { nickName, headImageUrl } = participantOf(api, tool, userId)
  const person = { id, userName: nickName, userAvatar: headImageUrl }
  if (!sheet) return { ...person, optionType: ScoreEntryType.WAITING }
  return { ...person, optionType: ScoreEntryType.SCORED, score: sumScores(sheet.scores), userEvaluate: sheet.evaluate, executeTime: formatTime(sheet.time) }
}

export function toDiscussionScore(api: Api, tool: ScoreOfDiscussion, userId: number): DiscussionScore {
  const scorer = tool.scorers.find(row => row.userId === userId)
  const scorerStatus = scorer?.sheet ? ScorerStatus.SCORED : ScorerStatus.WAITING
  return {
    id: tool.id,
    scoreQuestion: tool.scoreQuestion,
    description: tool.description,
    scoreStatus: tool.isEnded ? ToolStatus.ENDED : ToolStatus.RUNNING,
    overTime: formatTime(tool.expireTime),
    myStatus: scorer ? scorerStatus : ScorerStatus.NOT_INVITED,
    myScore: scorer?.sheet && sumScores(scorer.sheet.scores),
    compositeScore: compositeScoreOf(tool),
    supportCount: totalsOf(tool).length,
    totalVoters: tool.scorers.length,
    scoreList: tool.scorers.map(row => toScoreEntry(api, tool, row)),
    promoterAvatar: avatarOf(api, tool),
    createTime: formatTime(tool.createTime),
  }
}

export function toForm(api: Api, tool: FormOfDiscussion): DiscussionForm {
  const { id, fileName, fileTemplateId, createTime } = tool
  return { id, fileName, fileTemplateId, userAvatar: avatarOf(api, tool), createTime: formatTime(createTime) }
}
