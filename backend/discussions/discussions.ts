import { ChannelSubType, ChannelType } from '@/api/channel'
import { enums } from '@/common/enums'
import { enterGroup, findGroupMember, ownGroups } from '../chats/groups.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { addChannel } from '../spaces/channels.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { Discussion } from './records.ts'

const { ING, COMPLATE } = enums.DISCUSS_STATUS

/** Makes a discussion with its channel and its chat. The promoter takes part and manages it. */
export function createDiscussion(api: Api, { userIds, ...draft }: Pick<Discussion, 'name' | 'nodeId' | 'promoterId'> & { userIds: number[] }): Discussion {
  const { name, nodeId, promoterId } = draft
  const node = new Spaces(api).getNode(nodeId)
  const { id: channelId, spaceId, groupId } = addChannel(api, node, { name, type: ChannelType.DISCUSSION, subType: ChannelSubType.ALL_MEMBERS })
  const discussion = api.world.table('discussions').add({ ...draft, spaceId, groupId, channelId, createTime: Date.now(), isEnded: false })
  for (const userId of [promoterId, ...userIds]) enterGroup(api, userId, groupId, userId === promoterId)
  return discussion
}

/** Only the people in a discussion's chat learn anything of it. */
export function mustTakePart(api: Api, userId: number, discussionId: number | undefined): Discussion {
  const discussion = api.world.table('discussions').get(discussionId)
  if (!discussion || !findGroupMember(api, userId, discussion.groupId)) throw new Refusal('您不在该议事频道内')
  return discussion
}

export function ownDiscussionGroups(api: Api): void {
  ownGroups(api, (groupId) => {
    const discussion = api.world.table('discussions').find(row => row.groupId === groupId)
    return discussion && { id: discussion.channelId, discussionId: discussion.id, discussStatus: discussion.isEnded ? COMPLATE : ING }
  })
}
