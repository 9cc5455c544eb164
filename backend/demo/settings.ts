/*
 * Plays through the change of a space's settings by vote. found sets up a project with its people
 * and its way of deciding; propose files a change, which opens a vote, and posts a card about it
 * to the voters; recordChoice then adds single choices. Three proposals in harbour end up passed,
 * failed and pending, and are returned under those names. The industries and users have to be
 * there first, and the steps must keep their order, since each one builds on the settings left by
 * the one before.
 */
import type { RuleAmendCard } from '@/api/cards'
import { MessageType } from '@/api/message'
import { AccessRule, GovernanceModel, Role, SpaceType } from '@/api/space'
import { VoteChoice, VoteStatus } from '@/api/vote'
import { postCard } from '../chats/groups.ts'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { changeSettings, votersChannelOf } from '../settings/changes.ts'
import { seedCharterTemplates, writeCharter } from '../settings/charters.ts'
import type { StoredSettings } from '../settings/records.ts'
import { join } from '../spaces/memberships.ts'
import type { Space } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { foundSpace } from '../spaces/structure.ts'
import type { User } from '../users/records.ts'
import { recordChoice } from '../votes/votes.ts'
import type { Demo } from './index.ts'

const { AGREE, OPPOSE } = VoteChoice
/**
 * happened counts in hours, so 40 * day - 2.4 means 2.4 hours after something that happened 40
 * days ago.
 */
const day = 24
/**
 * The charter grows along this list: two clauses at the founding, three in the passed proposal,
 * four in the pending one. Each proposal therefore really changes the text.
 */
const clauses = [
  '本空间成员以真实身份参与协作。',
  '安全与质量优先于进度，任何成员均可叫停存在重大隐患的作业。',
  '各方每周五通报一次进度，风险须在发现当日提出。',
  '单笔超过 20 万元的支出须经治理人投票。',
]

/** Proposes a change and announces its vote in the voters' channel. */
function propose(api: Api, space: Space, by: User, wish: Partial<StoredSettings>) {
  // Use this just where the space's governance model calls for a vote. The vote is asserted to
  // exist below, and without one reading its expireTime would fail.
  const { record, vote } = changeSettings(api, space, by.id, wish)
  // Counts the settings that changed: the first proposal touches accessRule, approverIds and
  // regulation, which makes three.
  const card: RuleAmendCard = {
    voteStatus: VoteStatus.RUNNING,
    spaceId: space.id,
    opeId: new Spaces(api).mainNodeOf(space.id).id,
    endTime: formatTime(vote!.expireTime),
    voteId: vote!.id,
    content: `共有${record.changedNames.length}项数字空间设置被修改`,
  }
  postCard(api, { type: MessageType.MSG_CARD_RULE_AMEND, card, sendId: by.id, groupId: votersChannelOf(api, record).groupId })
  return { record, vote: vote! }
}

/** Two projects that decide by vote. In `harbour` three governors vote, and a change is pending; in `solar` all four members do. */
export function seedSettings(api: Api, demo: Demo) {
  const { gu, zhou, lin, wang, chen } = demo.users
  seedCharterTemplates(api)

  function found(name: string, governanceModel: GovernanceModel, people: [User, Role][]) {
    const industryId = demo.platform.industries.energy.id
    const project = foundSpace(api, { userId: gu.id, kind: SpaceType.PROJECT, name, industryId, regulation: writeCharter(...clauses.slice(0, 2)) })
    // The founder gu is not in the list, since foundSpace already receives him as userId.
    for (const [{ id }, role] of people) join(api, { userId: id, nodeId: project.node.id, role, byId: gu.id })
    // Comes after the joining, so the people are in place once the new model applies.
    changeSettings(api, project.space, gu.id, { governanceModel })
    return project
  }

  const harbour = happened(60 * day, () => found('洋山港岸电储能示范', GovernanceModel.GOVERNORS_VOTE, [
    [zhou, Role.MANAGER],
    [wang, Role.MANAGER],
    [lin, Role.USER],
    [chen, Role.TEMPORARY_USER],
  ]))
  const solar = happened(55 * day, () => found('南汇渔光互补储能', GovernanceModel.MEMBERS_VOTE, [[zhou, Role.USER], [wang, Role.USER], [lin, Role.USER]]))

  const { space } = harbour
  const admission = { accessRule: AccessRule.NAMED_APPROVERS, approverIds: [zhou.id], regulation: writeCharter(...clauses.slice(0, 3)) }
  const passed = happened(40 * day, () => propose(api, space, gu, admission))
  // Besides the proposer gu, zhou is the one whose choice is recorded here.
  happened(40 * day - 2.4, () => recordChoice(api, passed.vote, zhou.id, AGREE, '现场人员进出应当有人把关'))
  const failed = happened(21 * day, () => propose(api, space, wang, { governanceModel: GovernanceModel.GOVERNOR_DECIDES }))
  // Two of the three governors oppose the proposal of wang, 42 minutes and 14.2 hours after it was
  // made.
  happened(21 * day - 0.7, () => recordChoice(api, failed.vote, gu.id, OPPOSE, '三方合作，大事还是一起定'))
  happened(21 * day - 14.2, () => recordChoice(api, failed.vote, zhou.id, OPPOSE))
  // Calls changeSettings directly, so no card is posted and no choice follows. By now the passed
  // proposal has made zhou the approver; this adds lin.
  happened(9 * day, () => changeSettings(api, space, zhou.id, { approverIds: [zhou.id, lin.id] }))
  // Half an hour old and without a recorded choice, so the vote is still open.
  const pending = happened(0.5, () => propose(api, space, zhou, { regulation: writeCharter(...clauses) }))

  return { harbour, solar, passed, failed, pending }
}
