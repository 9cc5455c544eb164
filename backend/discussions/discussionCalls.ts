import { DiscussStatus, endDiscussion, findDiscussions, getDiscussionFiles, renameDiscussion, startDiscussion } from '@/api/discussion'
import type { Discussion as DiscussionAnswer } from '@/api/discussion'
import { SpaceType } from '@/api/space'
import { LockStatus, ToolCode } from '@/api/tool'
import { findGroupMember, peopleOfGroup } from '../chats/groups.ts'
import { formatTime, pageOf } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { renameChannel } from '../spaces/channels.ts'
import { Spaces } from '../spaces/spaces.ts'
import { holds, mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import { closeDiscussion, createDiscussion, idsOf, mustBeEligible, mustLead, mustTakePart, readPeople, statusOf } from './discussions.ts'
import { filesOf } from './files.ts'
import type { Discussion } from './records.ts'

const toolCodes = {
  [SpaceType.ORGANISATION]: ToolCode.ORG_DELIBERATION,
  [SpaceType.PROJECT]: ToolCode.PROJECT_DELIBERATION,
  [SpaceType.ENTERPRISE]: ToolCode.ENTERPRISE_DELIBERATION,
}

/** The discussions of a space, from their start to their end. */
export function discussionCalls(api: Api): void {
  const spaces = new Spaces(api)
  const discussions = api.world.table('discussions')

  /** A project's discussions all stand at its root, so the tool counts in whichever work unit it is held. */
  function mustHoldTool(user: User, nodeId: number) {
    const { id, kind } = spaces.spaceOf(nodeId)
    const isHeld = spaces.membershipsOf(user.id, id).some(member => holds(api, user.id, member.nodeId, toolCodes[kind]))
    if (!isHeld) mustHold(api, user, nodeId, toolCodes[kind])
  }

  function toDiscussion(discussion: Discussion, user: User): DiscussionAnswer {
    const { id, name, createTime, groupId, channelId } = discussion
    return {
      id,
      discussionName: name,
      createTime: formatTime(createTime),
      userNum: peopleOfGroup(api, groupId).length,
      lockStatus: findGroupMember(api, user.id, groupId) ? LockStatus.OPEN : LockStatus.LOCKED,
      discussStatus: statusOf(discussion),
      groupId,
      groupName: name,
      channelId,
    }
  }

  api.answer(findDiscussions, { opeId: read.id, discussStatus: read.oneOf(DiscussStatus), ...read.paging }, (user, { opeId, discussStatus, ...paging }) => {
    mustHoldTool(user, opeId)
    const having = (status: DiscussStatus) => discussions.filter(row => row.nodeId === opeId && statusOf(row) === status)
    const newestFirst = having(discussStatus).sort((a, b) => b.createTime - a.createTime)
    return {
      pageDataResp: pageOf(newestFirst.map(row => toDiscussion(row, user)), paging),
      goingNum: having(DiscussStatus.RUNNING).length,
      finishedNum: having(DiscussStatus.ENDED).length,
    }
  })

  api.answer(startDiscussion, { opeId: read.id, discussionName: read.words(30), opeUsers: readPeople }, (user, { opeId, discussionName, opeUsers }) => {
    mustHoldTool(user, opeId)
    const userIds = idsOf(opeUsers)
    mustBeEligible(api, spaces.getNode(opeId).spaceId, userIds)
    return toDiscussion(createDiscussion(api, { name: discussionName, nodeId: opeId, promoterId: user.id, userIds }), user)
  })

  api.answer(renameDiscussion, { id: read.id, discussionName: read.words(30) }, (user, { id, discussionName }) => {
    const discussion = mustLead(api, user.id, id)
    discussion.name = discussionName
    renameChannel(api, spaces.channels.get(discussion.channelId)!, discussionName)
  })

  api.answer(endDiscussion, { id: read.id }, (user, { id }) => closeDiscussion(api, mustLead(api, user.id, id)))
  api.answer(getDiscussionFiles, { discussionId: read.id }, (user, { discussionId }) => filesOf(api, mustTakePart(api, user.id, discussionId)))
}
