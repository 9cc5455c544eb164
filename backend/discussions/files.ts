import { DiscussionFileType, type DiscussionFile } from '@/api/discussion'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { isRunning, toVote, voteOn } from '../votes/votes.ts'
import type { Discussion, DiscussionTool } from './records.ts'
import { compositeScoreOf, participantOf, totalsOf } from './toolAnswers.ts'

const nameStatus = (isEnded: boolean) => isEnded ? '已完结' : '进行中'

/** The votes, scores and forms of a discussion in one list, the newest first. */
export function filesOf(api: Api, discussion: Discussion): DiscussionFile[] {
  const { world } = api
  const isOwn = ({ discussionId }: DiscussionTool) => discussionId === discussion.id

  function toFile(tool: DiscussionTool, fileType: DiscussionFileType, fileName: string): DiscussionFile {
    const { nickName, headImageUrl } = participantOf(api, tool, tool.userId)
    return { fileType, businessId: tool.id, fileName, promoterName: nickName, promoterAvatar: headImageUrl, createTime: formatTime(tool.createTime) }
  }

  const votes = world.table('discussionVotes').filter(isOwn).map((tool) => {
    const vote = voteOn(api, tool.id)!
    const { supportCount, opposeCount } = toVote(vote)
    return {
      ...toFile(tool, DiscussionFileType.VOTE, tool.voteQuestion),
      voteId: vote.id,
      voteSupportCount: supportCount,
      voteOpposeCount: opposeCount,
      statusCH: nameStatus(!isRunning(vote)),
    }
  })
  const scores = world.table('discussionScores').filter(isOwn).map(tool => ({
    ...toFile(tool, DiscussionFileType.SCORE, tool.scoreQuestion),
    scoreCompositeScore: compositeScoreOf(tool),
    scoreTotalVoters: totalsOf(tool).length,
    statusCH: nameStatus(tool.isEnded),
  }))
  const forms = world.table('discussionForms').filter(isOwn)
    .map(tool => ({ ...toFile(tool, DiscussionFileType.FORM, tool.fileName), fileTemplateId: tool.fileTemplateId }))

  // Ids are given out in the order of creation, across all tables.
  return [...votes, ...scores, ...forms].sort((a, b) => b.businessId - a.businessId)
}
