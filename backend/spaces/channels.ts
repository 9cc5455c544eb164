import { ChannelSubType, ChannelType } from '@/api/channel'
import { createGroup, enterGroup, leaveGroup, ownGroups, renameGroup, setGroupManager } from '../chats/groups.ts'
import type { Api } from '../core/api.ts'
import type { Channel, Node } from './records.ts'
import { isGovernor, Spaces } from './spaces.ts'

/** A channel of a node, with an empty group. */
export function addChannel(api: Api, node: Node, fields: Pick<Channel, 'name' | 'type' | 'subType'>): Channel {
  return api.world.table('channels').add({ ...fields, nodeId: node.id, spaceId: node.spaceId, groupId: createGroup(api, fields.name).id })
}

export function renameChannel(api: Api, channel: Channel, name: string): void {
  channel.name = name
  renameGroup(api, channel.groupId, name)
}

/** A channel that a governor has made, and whose members are chosen by hand. */
export const isCustomChannel = ({ type, subType }: Channel): boolean => type === ChannelType.SPACE && subType === ChannelSubType.CUSTOM

/** Every node has these two from its beginning. */
export function addStandingChannels(api: Api, node: Node): void {
  addChannel(api, node, { name: `${node.name}全员`, type: ChannelType.SPACE, subType: ChannelSubType.ALL_MEMBERS })
  addChannel(api, node, { name: `${node.name}治理人`, type: ChannelType.SPACE, subType: ChannelSubType.GOVERNORS })
}

const standingChannel = (subType: ChannelSubType) => ({ world }: Api, nodeId: number): Channel =>
  world.table('channels').find(row => row.nodeId === nodeId && row.type === ChannelType.SPACE && row.subType === subType)!

export const allMembersChannelOf = standingChannel(ChannelSubType.ALL_MEMBERS)
export const governorsChannelOf = standingChannel(ChannelSubType.GOVERNORS)

/** Brings someone's place in a node's channels into line with his membership. Whoever has left the node is in none of them. */
export function alignChannels(api: Api, userId: number, nodeId: number): void {
  const spaces = new Spaces(api)
  const member = spaces.memberAt(userId, nodeId)
  if (!member) {
    // A discussion at a work unit is open to the whole project, so someone can be in a channel without being in its node.
    const { spaceId } = spaces.getNode(nodeId)
    const isClosed = (channel: Channel) => spaces.homeOf(userId, spaceId) ? channel.nodeId === nodeId : channel.spaceId === spaceId
    for (const { groupId } of spaces.channels.filter(isClosed)) leaveGroup(api, userId, groupId)
    return
  }
  if (spaces.isFormal(member)) {
    const { groupId } = allMembersChannelOf(api, nodeId)
    enterGroup(api, userId, groupId)
    setGroupManager(api, userId, groupId, isGovernor(member))
  }
  const { groupId } = governorsChannelOf(api, nodeId)
  if (isGovernor(member)) enterGroup(api, userId, groupId, true)
  else leaveGroup(api, userId, groupId)
}

export function ownChannelGroups(api: Api): void {
  const channelOf = (groupId: number) => api.world.table('channels').find(row => row.groupId === groupId)
  const mayQuit = (_userId: number, groupId: number) => isCustomChannel(channelOf(groupId)!)
  const findPerson = (userId: number, groupId: number) => {
    const channel = channelOf(groupId)
    return channel && new Spaces(api).personIn(channel.spaceId, userId)
  }
  ownGroups(api, (groupId) => {
    const channel = channelOf(groupId)
    return channel && { id: channel.id, subType: channel.subType }
  }, mayQuit, findPerson)
}
