import { spaceTypeNames } from '@/api/space'
import { MINUTE } from '@/common/date'
import { peopleOfGroup } from '../chats/groups.ts'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { endMatter, sendNotice, settleMatter, updateMatter } from '../notices/notices.ts'
import { raiseTodo } from '../notices/todos.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { StoredVote } from '../votes/records.ts'
import { startVote } from '../votes/votes.ts'
import type { Discussion, FormOfDiscussion, ScoreOfDiscussion, Sheet, VoteOfDiscussion } from './records.ts'

/** What every notice of a tool says about where the tool is. */
const placeOf = (api: Api, { id, spaceId }: Discussion) =>
  ({ discussionId: id, spaceId, spaceType: spaceTypeNames[new Spaces(api).getSpace(spaceId).kind] })

/** `userId` asks `userIds`, who have `minutes` to answer. */
interface Question { userId: number, userIds: number[], question: string, description?: string, minutes: number }

export function startDiscussionVote(api: Api, discussion: Discussion, asked: Question): { tool: VoteOfDiscussion, vote: StoredVote } {
  const { userId, userIds, question: voteQuestion, description = '', minutes } = asked
  const { spaceId, groupId, name } = discussion
  const tool = api.world.table('discussionVotes').add({ discussionId: discussion.id, userId, createTime: Date.now(), voteQuestion, description })
  const vote = startVote(api, {
    kind: 'discussion',
    matterId: tool.id,
    title: voteQuestion,
    spaceId,
    groupId,
    starterId: userId,
    voterIds: userIds,
    life: minutes * MINUTE,
  })
  raiseTodo(api, {
    code: 'TPYISH',
    userIds,
    spaceId,
    businessGroup: tool.id,
    title: '议事投票',
    content: `「${name}」邀请您投票`,
    expTime: vote.expireTime,
    contentData: { ...placeOf(api, discussion), discussionVoteId: tool.id, voteId: vote.id, voteQuestion, overTime: formatTime(vote.expireTime) },
  })
  return { tool, vote }
}

export function startScore(api: Api, discussion: Discussion, asked: Question): ScoreOfDiscussion {
  const { userId, userIds, question: scoreQuestion, description = '', minutes } = asked
  const createTime = Date.now()
  const expireTime = createTime + minutes * MINUTE
  const scorers = userIds.map(id => ({ id: api.world.takeId(), userId: id }))
  const tool = api.world.table('discussionScores')
    .add({ discussionId: discussion.id, userId, createTime, scoreQuestion, description, expireTime, isEnded: false, scorers })
  api.deadlines.set('discussionScore', tool.id, expireTime)
  raiseTodo(api, {
    code: 'PFFQYS',
    userIds,
    spaceId: discussion.spaceId,
    businessGroup: tool.id,
    title: '议事评分',
    content: `「${discussion.name}」邀请您评分`,
    expTime: expireTime,
    contentData: { ...placeOf(api, discussion), discussionScoreId: tool.id, scoreQuestion, overTime: formatTime(expireTime) },
  })
  return tool
}

export function giveScore(api: Api, tool: ScoreOfDiscussion, userId: number, sheet: Sheet): void {
  const scorer = tool.scorers.find(row => row.userId === userId)
  if (tool.isEnded) throw new Refusal('评分已结束')
  if (!scorer) throw new Refusal('您未受邀参与本次评分')
  if (scorer.sheet) throw new Refusal('您已完成评分')
  scorer.sheet = { ...sheet, time: Date.now() }
  settleMatter(api, tool.id, { userId })
}

/** A notice counts down to its `overTime`, so a tool that ends early moves that time. */
const stopCountdown = (api: Api, toolId: number) => updateMatter(api, toolId, { contentData: { overTime: formatTime(Date.now()) } })

export function followDiscussionVotes(api: Api): void {
  api.events.on('voteEnded', ({ vote }) => {
    if (vote.kind === 'discussion') stopCountdown(api, vote.matterId)
  })
}

export function endScoresOnTime(api: Api): void {
  const scores = api.world.table('discussionScores')
  api.deadlines.on('discussionScore', {
    describe: id => `评分：${scores.get(id)!.scoreQuestion}`,
    end(id) {
      scores.get(id)!.isEnded = true
      endMatter(api, id)
      stopCountdown(api, id)
    },
  })
}

/** Everybody else in the discussion is invited to fill it in. */
export function createForm(api: Api, discussion: Discussion, draft: Omit<FormOfDiscussion, 'id' | 'discussionId' | 'createTime'>): FormOfDiscussion {
  const form = api.world.table('discussionForms').add({ ...draft, discussionId: discussion.id, createTime: Date.now() })
  const contentData = { ...placeOf(api, discussion), discussionFileId: form.id, fileName: form.fileName, fileTemplateId: form.fileTemplateId }
  const invitation = { title: '表单协作', content: `「${discussion.name}」邀请您填写表单`, businessGroup: form.id, contentData }
  for (const { userId } of peopleOfGroup(api, discussion.groupId)) {
    if (userId !== form.userId) sendNotice(api, { ...invitation, userId, templateType: 'CRYSBD' })
  }
  return form
}
