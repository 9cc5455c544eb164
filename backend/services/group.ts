/*
 * Lets the members of a chat group rename it, leave it, appoint managers and bring in friends.
 * Each route goes through getGroup first, which finds the group, its present members and the
 * caller's own row, and refuses before anything has changed. Changes are written straight onto the
 * table rows, and renaming and leaving are then announced over the hub.
 */
import { WS_CMD } from '../../src/common/commands.ts'
import { MESSAGE_TYPE } from '../../src/common/enums.ts'
import { Refusal } from '../answers.ts'
import type { Api } from '../api.ts'
import type { Channel } from '../spaces.ts'
import type { Contract } from './contract.ts'
import { enterGroup, type Friendship, type Group, type GroupMember } from './im.ts'
import type { User } from './user.ts'

/** What members do with the group of a chat. */
export function groupService(api: Api): void {
  const { world, hub } = api
  const groups = world.table<Group>('groups')
  const members = world.table<GroupMember>('groupMembers')
  const friendships = world.table<Friendship>('friendships')
  const contracts = world.table<Contract>('contracts')
  const channels = world.table<Channel>('channels')

  // Rows marked quit are skipped, so someone who has left is refused like a stranger, and an
  // unknown group gets the same answer.
  function getGroup(user: User, id: unknown, mustManage = false) {
    const group = groups.get(id)
    const people = members.filter(row => row.groupId === Number(id) && !row.quit)
    const self = people.find(({ userId }) => userId === user.id)
    if (!group || !self) throw new Refusal('您不在该群聊中')
    if (mustManage && !self.isManager) throw new Refusal('抱歉，该操作仅向群管理员开放')
    return { group, people, self }
  }

  function leave(member: GroupMember) {
    const { groupId, userId } = member
    // The row stays in the table, which lets enterGroup revive it if the person comes back.
    member.quit = true
    hub.send(userId, WS_CMD.GROUP_MESSAGE, { type: MESSAGE_TYPE.GROUP_DEL, groupId, sendId: userId, content: '' })
  }

  api.post('/im/group/updateGroupName', ({ user, body }) => {
    const { group, people } = getGroup(user, body.id, true)
    const name = String(body.name ?? '').trim().slice(0, 30)
    if (!name) throw new Refusal('群名称不能为空')
    group.name = name
    const content = JSON.stringify({ id: group.id, name, showGroupName: name, headImageThumb: group.headImageThumb })
    for (const { userId } of people) {
      hub.send(userId, WS_CMD.GROUP_MESSAGE, { type: MESSAGE_TYPE.GROUP_NEW, groupId: group.id, sendId: user.id, content })
    }
    return true
  })

  api.delete('/im/group/quit/:id', ({ user, params }) => leave(getGroup(user, params.id).self))
  // Everyone present is marked as having quit, the caller included; the group row itself remains.
  api.delete('/im/group/delete/:id', ({ user, params }) => getGroup(user, params.id, true).people.forEach(leave))

  api.post('/im/group/manager/add', ({ user, body }) => {
    const { people } = getGroup(user, body.groupId, true)
    const chosen = (body.userIds as unknown[]).map(Number)
    // Looping over the present members means that ids from outside the group have no effect.
    for (const member of people) if (chosen.includes(member.userId)) member.isManager = true
  })

  /** Who is in the group of a channel or a contract follows from that. */
  const isFree = ({ id, bizType }: Group) => !bizType && ![...contracts.all(), ...channels.all()].some(({ groupId }) => groupId === id)

  api.post('/im/group/invite', ({ user, body }) => {
    const { group } = getGroup(user, body.groupId)
    if (!isFree(group)) throw new Refusal('该群聊的成员由所属空间或合约决定')
    for (const friendId of (body.friendIds as unknown[]).map(Number)) {
      // Whoever is not the caller's friend is skipped without a refusal, and enterGroup does
      // nothing for someone already present.
      if (friendships.find(row => row.userId === user.id && row.friendId === friendId)) enterGroup(api, friendId, group)
    }
  })
}
