import type { ChatGroup } from '@/api/group'
import { MessageType } from '@/api/message'
import { WS_CMD } from '@/common/commands'
import type { Api } from '../core/api.ts'
import type { Row } from '../core/world.ts'
import { findGroupMember, peopleOfGroup } from './members.ts'
import { toMessage } from './messages.ts'
import { groupNameFor } from './names.ts'
import { findGroupChannel } from './owners.ts'
import type { Group, GroupMember } from './records.ts'

/** All that other areas do with chats. Every change reaches the members' phones, so that their lists follow. */
export { findGroupMember, mustBeInGroup, peopleOfGroup } from './members.ts'
export { postCard, postMessage, postTip } from './messages.ts'
export { acceptCards, offerTalks, ownGroups } from './owners.ts'

/** A group as one of its members, present or former, sees it. */
export function toGroup(api: Api, { groupId, userId, quit }: GroupMember): ChatGroup {
  const { id, ownerId, headImageThumb, topMessageId } = api.world.table('groups').get(groupId)!
  const name = groupNameFor(api, groupId, userId)
  const pinned = quit ? undefined : api.world.table('messages').get(topMessageId)
  const topMessage = pinned ? toMessage(api, pinned, userId) : null
  return { id, name, ownerId, showGroupName: name, headImageThumb, isDnd: false, quit, topMessage, channel: findGroupChannel(api, id) }
}

function tellMember(api: Api, member: GroupMember) {
  const { groupId, userId, quit } = member
  const news = quit ? { type: MessageType.GROUP_DEL, content: '' } : { type: MessageType.GROUP_NEW, content: JSON.stringify(toGroup(api, member)) }
  api.hub.send(userId, WS_CMD.GROUP_MESSAGE, { ...news, groupId, sendId: userId })
}

/** Makes an empty group. An area that owns it stores its own record before people enter, so that their phones learn the channel. */
export const createGroup = ({ world }: Api, name: string): Group => world.table('groups').add({ name, headImageThumb: '' })

/** Puts someone into a group. Nothing happens to someone who is in it already. */
export function enterGroup(api: Api, userId: number, group: number | Row, isManager = false): void {
  const groupId = typeof group === 'number' ? group : group.id
  const members = api.world.table('groupMembers')
  const earlier = members.find(row => row.groupId === groupId && row.userId === userId)
  if (earlier && !earlier.quit) return
  if (isManager) api.world.table('groups').get(groupId)!.ownerId ??= userId
  const fields = { groupId, userId, isManager, quit: false }
  tellMember(api, earlier ? Object.assign(earlier, fields) : members.add(fields))
}

/** Takes someone out of a group. Nothing happens to someone who is not in it. */
export function leaveGroup(api: Api, userId: number, groupId: number): void {
  const member = findGroupMember(api, userId, groupId)
  if (!member) return
  member.quit = true
  tellMember(api, member)
}

export function setGroupManager(api: Api, userId: number, groupId: number, isManager: boolean): void {
  const member = findGroupMember(api, userId, groupId)
  if (member) member.isManager = isManager
}

/** Sends the group anew to its members. An owner calls it when its channel has changed, as when a discussion ends. */
export function tellGroupChanged(api: Api, groupId: number): void {
  for (const member of peopleOfGroup(api, groupId)) tellMember(api, member)
}

export function renameGroup(api: Api, groupId: number, name: string): void {
  api.world.table('groups').get(groupId)!.name = name
  tellGroupChanged(api, groupId)
}

/** Takes everybody out. The record stays, since the phones keep the chat. */
export function dissolveGroup(api: Api, groupId: number): void {
  for (const { userId } of peopleOfGroup(api, groupId)) leaveGroup(api, userId, groupId)
}
