import { AccessStatus, checkFormAccess, checkScoreAccess, checkVoteAccess, findForms, findScores, findVotes } from '@/api/discussionTool'
import { getDiscussionScore, getDiscussionVote, ToolStatus, type ToolAccess, type ToolPage } from '@/api/discussionTool'
import { MessageType } from '@/api/message'
import { outcomeOf } from '@/api/vote'
import type { Paging } from '@/common/call'
import { acceptCards, findGroupMember } from '../chats/groups.ts'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Table } from '../core/world.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { isRunning, toVote, voteOn } from '../votes/votes.ts'
import { mustTakePart } from './discussions.ts'
import type { DiscussionTool } from './records.ts'
import { compositeScoreOf, toDiscussionScore, toDiscussionVote, toForm } from './toolAnswers.ts'

const listing = { discussionId: read.id, ...read.paging }
const place = { discussionId: read.id, businessId: read.id }

function pageByStatus<Row>(rows: Row[], statusOf: (row: Row) => ToolStatus, status: ToolStatus, paging: Paging): ToolPage<Row> {
  const having = (wanted: ToolStatus) => rows.filter(row => statusOf(row) === wanted)
  return { pageDataResp: pageOf(having(status), paging), goingNum: having(ToolStatus.RUNNING).length, finishedNum: having(ToolStatus.ENDED).length }
}

/** Reading the votes, scores and forms of a discussion, and the checks on the ways to them. */
export function toolCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const discussions = world.table('discussions')
  const votes = world.table('discussionVotes')
  const scores = world.table('discussionScores')
  const forms = world.table('discussionForms')

  function getTool<Tool extends DiscussionTool>(table: Table<Tool>, user: User, id: number): Tool {
    const tool = table.get(id)
    mustTakePart(api, user.id, tool?.discussionId)
    return tool!
  }

  /** The newest comes first. */
  function findTools<Tool extends DiscussionTool>(table: Table<Tool>, user: User, discussionId: number): Tool[] {
    mustTakePart(api, user.id, discussionId)
    return table.filter(tool => tool.discussionId === discussionId).reverse()
  }

  api.answer(getDiscussionVote, { id: read.id }, (user, { id }) => toDiscussionVote(api, getTool(votes, user, id), user.id))
  api.answer(getDiscussionScore, { id: read.id }, (user, { id }) => toDiscussionScore(api, getTool(scores, user, id), user.id))

  api.answer(findVotes, { ...listing, voteStatus: read.oneOf(ToolStatus) }, (user, query) => {
    const rows = findTools(votes, user, query.discussionId).map(tool => toDiscussionVote(api, tool, user.id))
    return pageByStatus(rows, row => row.voteStatus, query.voteStatus, query)
  })
  api.answer(findScores, { ...listing, scoreStatus: read.oneOf(ToolStatus) }, (user, query) => {
    const rows = findTools(scores, user, query.discussionId).map(tool => toDiscussionScore(api, tool, user.id))
    return pageByStatus(rows, row => row.scoreStatus, query.scoreStatus, query)
  })
  api.answer(findForms, listing, (user, query) => pageOf(findTools(forms, user, query.discussionId).map(tool => toForm(api, tool)), query))

  /** `findOutcome` answers nothing while the tool runs. A tool that no longer exists has ended without an outcome. */
  const checkAccess = <Tool extends DiscussionTool>(table: Table<Tool>, findOutcome: (tool: Tool) => Partial<ToolAccess> | undefined) =>
    (user: User, { discussionId, businessId }: Record<keyof typeof place, number>): ToolAccess => {
      const discussion = discussions.get(discussionId)
      if (!discussion) throw new Refusal('议事不存在')
      const { spaceId, groupId, name } = discussion
      if (!spaces.membershipsOf(user.id, spaceId).length) return { status: AccessStatus.LEFT_SPACE, spaceName: spaces.getSpace(spaceId).name }
      if (!findGroupMember(api, user.id, groupId)) return { status: AccessStatus.LEFT_DISCUSSION, discussionName: name }
      const tool = table.get(businessId)
      const outcome = tool?.discussionId === discussionId ? findOutcome(tool) : {}
      return outcome ? { status: AccessStatus.ENDED, ...outcome } : { status: AccessStatus.OPEN }
    }

  api.answer(checkVoteAccess, place, checkAccess(votes, ({ id }) => {
    const vote = voteOn(api, id)!
    return isRunning(vote) ? undefined : { voteStatus: outcomeOf(toVote(vote)) }
  }))
  api.answer(checkScoreAccess, place, checkAccess(scores, tool => tool.isEnded ? { score: compositeScoreOf(tool) } : undefined))
  api.answer(checkFormAccess, place, checkAccess(forms, () => undefined))

  const isOfGroup = (tool: DiscussionTool | undefined, groupId: number) => discussions.get(tool?.discussionId)?.groupId === groupId
  acceptCards(api, MessageType.MSG_CARD_DISCUSS_VOTE, { voteId: read.id }, ({ voteId }, { groupId }) => isOfGroup(votes.get(voteId), groupId))
  acceptCards(api, MessageType.MSG_CARD_DISCUSS_SCORE, { scoreId: read.id }, ({ scoreId }, { groupId }) => isOfGroup(scores.get(scoreId), groupId))
  acceptCards(api, MessageType.MSG_CARD_DISCUSS_FORM, { formId: read.id }, ({ formId }, { groupId }) => isOfGroup(forms.get(formId), groupId))
}
