import { ChannelSubType, ChannelType, createChannel, dissolveChannel, findChannelNameFault, findChannels, getChannel, updateChannel } from '@/api/channel'
import type { Channel as ChannelAnswer } from '@/api/channel'
import { dissolveGroup, findGroupMember, peopleOfGroup } from '../chats/groups.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { discussionOfChannel, statusOf } from '../discussions/discussions.ts'
import { addChannel, allMembersChannelOf, renameChannel } from '../spaces/channels.ts'
import type { Channel, Node } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { findChannel, mustManage, mustSee } from './rights.ts'

function checkName(name: string): string {
  const fault = findChannelNameFault(name)
  if (fault) throw new Refusal(fault)
  return name
}

/** Listing, making, renaming and dissolving channels. */
export function channelCalls(api: Api): void {
  const spaces = new Spaces(api)

  function toChannel(channel: Channel, user: User): ChannelAnswer {
    const { id, name, type, subType, groupId, nodeId, spaceId } = channel
    const discussion = discussionOfChannel(api, id)
    return {
      id,
      channelName: name,
      type,
      subType,
      groupId,
      groupName: name,
      memberCount: peopleOfGroup(api, groupId).length,
      joined: !!findGroupMember(api, user.id, groupId),
      spaceId,
      spaceType: spaces.getSpace(spaceId).kind,
      opeId: nodeId,
      rootOpeId: spaces.getNode(nodeId).rootId,
      ...discussion && { discussionId: discussion.id, status: statusOf(discussion) },
    }
  }

  /** A project's work groups are its signed work units and task groups, each with the channel of all its members. */
  const workGroupsOf = ({ spaceId, rootId }: Node) => spaces.nodes
    .filter(node => node.spaceId === spaceId && node.id !== rootId && node.isSigned)
    .map(({ id }) => allMembersChannelOf(api, id))

  const filter = { opeId: read.id, type: read.oneOf(ChannelType), spaceChannel: read.optional(read.boolean), joined: read.optional(read.boolean) }
  api.answer(findChannels, filter, (user, { opeId, type, spaceChannel, joined }) => {
    const node = spaces.getNode(opeId)
    spaces.mustBeIn(user, node.spaceId)
    const asksForWorkGroups = type === ChannelType.SPACE && spaceChannel === false
    const channels = asksForWorkGroups ? workGroupsOf(node) : spaces.channels.filter(row => row.nodeId === opeId && row.type === type)
    return channels.map(channel => toChannel(channel, user)).filter(channel => !joined || channel.joined)
  })

  api.answer(getChannel, { id: read.id }, (user, { id }) => toChannel(mustSee(api, user, findChannel(api, id)), user))

  api.answer(createChannel, { opeId: read.id, channelName: read.text(100) }, (user, { opeId, channelName }) => {
    spaces.mustGovern(user, opeId)
    return toChannel(addChannel(api, spaces.getNode(opeId), { name: checkName(channelName), type: ChannelType.SPACE, subType: ChannelSubType.CUSTOM }), user)
  })

  api.answer(updateChannel, { id: read.id, channelName: read.text(100) }, (user, { id, channelName }) =>
    renameChannel(api, mustManage(api, user, findChannel(api, id)), checkName(channelName)))

  api.answer(dissolveChannel, { id: read.id }, (user, { id }) => {
    dissolveGroup(api, mustManage(api, user, findChannel(api, id)).groupId)
    spaces.channels.remove(id)
  })
}
