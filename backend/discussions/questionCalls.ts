import type { z } from 'zod'
import { countdownMinutes, createDiscussionScore, createDiscussionVote, fileScoreSheet, getScoreSheet } from '@/api/discussionTool'
import { projectScoreTemplate, scoreItems, toSheetScores } from '@/api/scoreTable'
import { findGroupMember } from '../chats/groups.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read, readInput } from '../core/read.ts'
import type { User } from '../users/records.ts'
import { idsOf, mustRun, mustTakePart, readPeople } from './discussions.ts'
import { participantOf, toDiscussionScore, toDiscussionVote } from './toolAnswers.ts'
import { giveScore, startDiscussionVote, startScore } from './tools.ts'

const question = { discussionId: read.id, description: read.optional(read.text(500), ''), countdown: read.oneOf(countdownMinutes) }
const voteStrategyId = read.oneOf([projectScoreTemplate.voteStrategyId])

/** Only the items of a sheet are kept: its sums are worked out here. */
const itemReaders = Object.fromEntries(scoreItems.map(({ type, options }) => [type, read.oneOf(options.map(({ value }) => value))]))
const scoreData: z.ZodType<{ evaluate: string }> = read.object({ evaluate: read.optional(read.text(500), '') }).loose()

/** Starting votes and scores, and the sheets of a score. Votes are cast through the shared vote service. */
export function questionCalls(api: Api): void {
  const scores = api.world.table('discussionScores')

  function mustAsk(user: User, discussionId: number, userIds: number[]) {
    const discussion = mustRun(mustTakePart(api, user.id, discussionId))
    if (!userIds.length) throw new Refusal('请选择参与成员')
    if (!userIds.every(userId => findGroupMember(api, userId, discussion.groupId))) throw new Refusal('所选成员不在该议事频道内')
    return discussion
  }

  api.answer(createDiscussionVote, { ...question, voteQuestion: read.words(30), voteUsers: readPeople }, (user, input) => {
    const { discussionId, voteQuestion, description, countdown, voteUsers } = input
    const asked = { userId: user.id, userIds: idsOf(voteUsers), question: voteQuestion, description, minutes: countdown }
    return toDiscussionVote(api, startDiscussionVote(api, mustAsk(user, discussionId, asked.userIds), asked).tool, user.id)
  })

  api.answer(createDiscussionScore, { ...question, voteStrategyId, scoreQuestion: read.words(30), scoreUsers: readPeople }, (user, input) => {
    const { discussionId, scoreQuestion, description, countdown, scoreUsers } = input
    const asked = { userId: user.id, userIds: idsOf(scoreUsers), question: scoreQuestion, description, minutes: countdown }
    return toDiscussionScore(api, startScore(api, mustAsk(user, discussionId, asked.userIds), asked), user.id)
  })

  api.answer(fileScoreSheet, { scoreId: read.id, voteStrategyId, scoreData }, (user, { scoreId, scoreData: sheet }) => {
    const tool = scores.get(scoreId)
    mustTakePart(api, user.id, tool?.discussionId)
    giveScore(api, tool!, user.id, { scores: readInput(read.object(itemReaders), sheet), evaluate: sheet.evaluate })
  })

  api.answer(getScoreSheet, { scoreMemberId: read.id }, (user, { scoreMemberId }) => {
    const tool = scores.find(({ scorers }) => scorers.some(({ id }) => id === scoreMemberId))
    mustTakePart(api, user.id, tool?.discussionId)
    const { userId, sheet } = tool!.scorers.find(({ id }) => id === scoreMemberId)!
    if (!sheet) throw new Refusal('该成员尚未评分')
    const { nickName, headImageUrl } = participantOf(api, tool!, userId)
    return { ...toSheetScores(sheet.scores), evaluate: sheet.evaluate, userName: nickName, userAvatar: headImageUrl }
  })
}
