import { ChannelSubType, ChannelType } from '@/api/channel'
import { DiscussStatus } from '@/api/discussion'
import { isTemporary } from '@/api/space'
import { enterGroup, findGroupMember, ownGroups, peopleOfGroup, setGroupManager, tellGroupChanged } from '../chats/groups.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { addChannel } from '../spaces/channels.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { Discussion } from './records.ts'

/** The app sends people as whole records. Only their ids are read, since names and marks could be forged. */
export const readPeople = read.list(read.object({ userId: read.id }), 1000)
export const idsOf = (people: { userId: number }[]): number[] => [...new Set(people.map(({ userId }) => userId))]

export const statusOf = ({ isEnded }: Discussion): DiscussStatus => isEnded ? DiscussStatus.ENDED : DiscussStatus.RUNNING
export const discussionOfChannel = ({ world }: Api, channelId: number): Discussion | undefined =>
  world.table('discussions').find(row => row.channelId === channelId)

/** Makes a discussion with its channel and its chat. The promoter takes part and manages it. */
export function createDiscussion(api: Api, { userIds, ...draft }: Pick<Discussion, 'name' | 'nodeId' | 'promoterId'> & { userIds: number[] }): Discussion {
  const { name, nodeId, promoterId } = draft
  const node = new Spaces(api).getNode(nodeId)
  const { id: channelId, spaceId, groupId } = addChannel(api, node, { name, type: ChannelType.DISCUSSION, subType: ChannelSubType.ALL_MEMBERS })
  const discussion = api.world.table('discussions').add({ ...draft, spaceId, groupId, channelId, createTime: Date.now(), isEnded: false })
  for (const userId of [promoterId, ...userIds]) enterGroup(api, userId, groupId, userId === promoterId)
  return discussion
}

/** Its chat stays open, and votes and scores that are running go on until their time. */
export function closeDiscussion(api: Api, discussion: Discussion): void {
  discussion.isEnded = true
  tellGroupChanged(api, discussion.groupId)
}

/** Every member of the space can be asked into a discussion, except those who are there only to sign. */
export function mustBeEligible(api: Api, spaceId: number, userIds: number[]): void {
  const spaces = new Spaces(api)
  const isEligible = (userId: number) => spaces.membershipsOf(userId, spaceId).some(({ role }) => !isTemporary(role))
  if (!userIds.every(isEligible)) throw new Refusal('所选成员不是该数字空间的正式成员')
}

/** Only the people in a discussion's chat learn anything of it. */
export function mustTakePart(api: Api, userId: number, discussionId: number | undefined): Discussion {
  const discussion = api.world.table('discussions').get(discussionId)
  if (!discussion || !findGroupMember(api, userId, discussion.groupId)) throw new Refusal('您不在该议事频道内')
  return discussion
}

export function mustRun(discussion: Discussion): Discussion {
  if (discussion.isEnded) throw new Refusal('议事已结束')
  return discussion
}

/** Only its promoter changes a discussion, and only while it runs. */
export function mustLead(api: Api, userId: number, discussionId: number): Discussion {
  const discussion = mustTakePart(api, userId, discussionId)
  if (discussion.promoterId !== userId) throw new Refusal('抱歉，该操作仅向议事发起人开放')
  return mustRun(discussion)
}

/** Only a promoter can end a discussion. When he has left, the longest-standing participant takes over; without one it ends. */
export function replaceLeavingPromoters(api: Api): void {
  api.events.on('memberLeft', ({ membership: { userId } }) => {
    const isOrphaned = ({ promoterId, isEnded, groupId }: Discussion) => promoterId === userId && !isEnded && !findGroupMember(api, userId, groupId)
    for (const discussion of api.world.table('discussions').filter(isOrphaned)) {
      const [successor] = peopleOfGroup(api, discussion.groupId)
      if (!successor) {
        closeDiscussion(api, discussion)
        continue
      }
      discussion.promoterId = successor.userId
      setGroupManager(api, successor.userId, discussion.groupId, true)
    }
  })
}

export function ownDiscussionGroups(api: Api): void {
  ownGroups(api, (groupId) => {
    const discussion = api.world.table('discussions').find(row => row.groupId === groupId)
    return discussion && { id: discussion.channelId, discussionId: discussion.id, discussStatus: statusOf(discussion) }
  })
}
