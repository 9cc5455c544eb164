import type { GroupChannel } from '@/api/im'
import { WS_CMD } from '@/common/commands'
import { MESSAGE_TYPE } from '@/common/enums'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Group, GroupMember } from './records.ts'

/** What the people of a group work on together. Nothing for a plain group. */
export function findGroupChannel({ world }: Api, groupId: number): GroupChannel | undefined {
  const isOf = (row: { groupId: number }) => row.groupId === groupId
  const contract = world.table('contracts').find(isOf)
  if (contract) return { id: contract.channelId, conId: contract.id, contractType: contract.type }
  const channel = world.table('channels').find(isOf)
  if (!channel) return
  const { id, subType } = channel
  const discussion = world.table('discussions').find(isOf)
  return { id, subType, ...discussion && { discussionId: discussion.id, discussStatus: discussion.isEnded ? 3 : 0 } }
}

/** Those who are still in it. */
export const peopleOfGroup = ({ world }: Api, groupId: unknown): GroupMember[] =>
  world.table('groupMembers').filter(row => row.groupId === Number(groupId) && !row.quit)

export function mustBeInGroup(api: Api, userId: number, groupId: unknown): GroupMember {
  const member = peopleOfGroup(api, groupId).find(row => row.userId === userId)
  if (!member) throw new Refusal('您不在该群聊中')
  return member
}

/** Puts someone into a group, and tells their devices of it. */
export function enterGroup(api: Api, userId: number, { id, name, headImageThumb }: Group, isManager = false): void {
  const members = api.world.table('groupMembers')
  const member = members.find(row => row.groupId === id && row.userId === userId)
  if (member && !member.quit) return
  if (member) member.quit = false
  else members.add({ groupId: id, userId, isManager, quit: false, joinedAt: Date.now() })
  const content = JSON.stringify({ id, name, showGroupName: name, headImageThumb, quit: false, channel: findGroupChannel(api, id) })
  api.hub.send(userId, WS_CMD.GROUP_MESSAGE, { type: MESSAGE_TYPE.GROUP_NEW, groupId: id, sendId: userId, content })
}
