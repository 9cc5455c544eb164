import type { DiscussionForm, DiscussionScore, DiscussionVote, ToolAccess } from '@/api/discussion'
import type { Vote } from '@/api/vote'
import { formatTime, pageOf, Refusal } from '../core/answers.ts'
import type { Api, LooseCall } from '../core/api.ts'
import { peopleOfGroup } from '../chats/groups.ts'
import type { Ballot, DiscussionTool, FormOfDiscussion, ScoreOfDiscussion, VoteOfDiscussion } from './records.ts'
import type { User } from '../users/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { Table } from '../core/world.ts'

const isOver = ({ expires }: { expires: number }) => expires <= Date.now()
const average = (numbers: number[]) => Math.round(numbers.reduce((sum, number) => sum + number, 0) / numbers.length * 10) / 10

export function discussionCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const discussions = world.table('discussions')
  const ballots = world.table('ballots')
  const votes = world.table('discussionVotes')
  const scores = world.table('discussionScores')
  const forms = world.table('discussionForms')

  function toVote({ id, answers, voters, createTime, expires }: Ballot): Vote {
    const count = (option: number) => Object.values(answers).filter(answer => answer === option).length
    const [supportCount, opposeCount] = [count(1), count(2)]
    return {
      id,
      voteStatus: !isOver({ expires }) ? 0 : supportCount > opposeCount ? 1 : 2,
      createTime: formatTime(createTime),
      expireTime: formatTime(expires),
      supportCount,
      opposeCount,
      totalVoters: voters.length,
    }
  }

  api.get('/zanth-core-biz/vote/get/:id', ({ user, params }) => {
    const ballot = ballots.get(params.id)
    if (!ballot || !spaces.membershipsOf(user.id, ballot.spaceId).length) throw new Refusal('投票不存在')
    return toVote(ballot)
  })

  /* What the members of a discussion decide or fill in together */

  const avatarOf = ({ userId }: DiscussionTool) => spaces.users.get(userId)!.headImageUrl

  function toDiscussionVote(row: VoteOfDiscussion, { id }: User): DiscussionVote {
    const ballot = ballots.get(row.voteId)!
    const { supportCount, opposeCount, expireTime } = toVote(ballot)
    return {
      id: row.id,
      voteId: row.voteId,
      voteQuestion: row.voteQuestion,
      voteStatus: isOver(ballot) ? 1 : 0,
      overTime: expireTime,
      myStatus: ballot.voters.includes(id) ? 1 + (ballot.answers[id] ?? 0) : 0,
      supportCount,
      opposeCount,
      promoterAvatar: avatarOf(row),
      createTime: formatTime(row.createTime),
    }
  }

  function toDiscussionScore(row: ScoreOfDiscussion, { id }: User): DiscussionScore {
    const given = Object.values(row.scores)
    return {
      id: row.id,
      scoreQuestion: row.scoreQuestion,
      scoreStatus: isOver(row) ? 1 : 0,
      overTime: formatTime(row.expires),
      myStatus: !row.voters.includes(id) ? 0 : id in row.scores ? 2 : 1,
      myScore: row.scores[id],
      compositeScore: isOver(row) && given.length ? average(given) : undefined,
      supportCount: given.length,
      totalVoters: row.voters.length,
      promoterAvatar: avatarOf(row),
      createTime: formatTime(row.createTime),
    }
  }

  const toForm = (row: FormOfDiscussion): DiscussionForm =>
    ({ id: row.id, fileName: row.fileName, fileTemplateId: row.fileTemplateId, userAvatar: avatarOf(row), createTime: formatTime(row.createTime) })

  const isIn = (user: User, groupId?: number) => peopleOfGroup(api, groupId ?? 0).some(({ userId }) => userId === user.id)

  /** Only who is in its chat hears anything of a discussion. */
  function mustTakePart(user: User, discussionId: unknown) {
    if (!isIn(user, discussions.get(discussionId)?.groupId)) throw new Refusal('您不在该议事频道内')
  }

  function getOne<Kind extends DiscussionTool>(table: Table<Kind>, user: User, id: unknown): Kind {
    const row = table.get(id)
    mustTakePart(user, row?.discussionId)
    return row!
  }

  /** The newest first. */
  function findAll<Kind extends DiscussionTool>(table: Table<Kind>, user: User, discussionId: unknown): Kind[] {
    mustTakePart(user, discussionId)
    return table.filter(row => row.discussionId === Number(discussionId)).reverse()
  }

  function pageTools<Kind>(rows: Kind[], isEnded: (row: Kind) => boolean, status: unknown, page: object) {
    const [going, finished] = [rows.filter(row => !isEnded(row)), rows.filter(isEnded)]
    return { pageDataResp: pageOf(Number(status) ? finished : going, page), goingNum: going.length, finishedNum: finished.length }
  }

  api.get('/zanth-core-biz/discussion-vote/get/:id', ({ user, params }) => toDiscussionVote(getOne(votes, user, params.id), user))
  api.get('/zanth-core-biz/discussion-score/get/:id', ({ user, params }) => toDiscussionScore(getOne(scores, user, params.id), user))

  api.post('/zanth-core-biz/discussion-vote/pageToolList', ({ user, body }) =>
    pageTools(findAll(votes, user, body.discussionId).map(row => toDiscussionVote(row, user)), row => row.voteStatus > 0, body.voteStatus, body))
  api.post('/zanth-core-biz/discussion-score/pageToolList', ({ user, body }) =>
    pageTools(findAll(scores, user, body.discussionId).map(row => toDiscussionScore(row, user)), row => row.scoreStatus > 0, body.scoreStatus, body))
  api.post('/zanth-core-biz/discussion-file-online/pageList', ({ user, body }) => pageOf(findAll(forms, user, body.discussionId).map(toForm), body))

  /* Whether someone who was asked can still take part */

  function checkAccess<Kind extends DiscussionTool>(table: Table<Kind>, findResult: (tool: Kind, user: User) => Partial<ToolAccess> | undefined) {
    return ({ user, body }: LooseCall): ToolAccess => {
      const discussion = discussions.get(body.discussionId)
      if (!discussion) throw new Refusal('议事不存在')
      const { spaceId, groupId, name } = discussion
      if (!spaces.membershipsOf(user.id, spaceId).length) return { status: 1, spaceName: spaces.getSpace(spaceId).name }
      if (!isIn(user, groupId)) return { status: 2, discussionName: name }
      const tool = table.get(body.businessId)
      const result = tool?.discussionId === discussion.id ? findResult(tool, user) : {}
      return result ? { status: 3, ...result } : { status: 0 }
    }
  }
  api.post('/zanth-core-biz/discussion-vote/voteStatusCheck', checkAccess(votes, ({ voteId }) => {
    const { voteStatus } = toVote(ballots.get(voteId)!)
    return voteStatus ? { voteStatus } : undefined
  }))
  api.post('/zanth-core-biz/discussion-score/scoreStatusCheck', checkAccess(scores, (row, user) =>
    isOver(row) ? { score: toDiscussionScore(row, user).compositeScore } : undefined))
  api.post('/zanth-core-biz/discussion-file-online/scoreStatusCheck', checkAccess(forms, () => undefined))
}
