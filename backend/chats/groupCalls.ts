import type { ChatGroup } from '@/api/im'
import { WS_CMD } from '@/common/commands'
import { MESSAGE_TYPE } from '@/common/enums'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { enterGroup, findGroupChannel, mustBeInGroup, peopleOfGroup } from './groups.ts'
import type { Group, GroupMember } from './records.ts'
import { findFriendship } from '../contacts/friendCalls.ts'
import { toMessage } from './messageCalls.ts'

/** The groups in which people chat, and what their members do with them. */
export function groupCalls(api: Api): void {
  const { world, hub } = api
  const groups = world.table('groups')
  const members = world.table('groupMembers')
  const messages = world.table('messages')

  function toGroup({ groupId, userId, isDnd, quit }: GroupMember): ChatGroup {
    const { id, name, headImageThumb, topMessageId } = groups.get(groupId)!
    const topMessage = topMessageId ? toMessage(api, messages.get(topMessageId)!, userId) : null
    return { id, name, showGroupName: name, headImageThumb, isDnd: !!isDnd, quit, topMessage, channel: findGroupChannel(api, id) }
  }

  api.get('/im/group/list', ({ user }) => members.filter(row => row.userId === user.id).map(toGroup))
  api.get('/im/group/find/:id', ({ user, params }) => toGroup(mustBeInGroup(api, user.id, params.id)))
  api.get('/im/group/members/:id', ({ user, params }) => {
    mustBeInGroup(api, user.id, params.id)
    return members.filter(row => row.groupId === Number(params.id)).map(({ userId, isManager, quit }) => {
      const { realName, nickName, headImageUrl } = world.table('users').get(userId)!
      return { userId, showNickName: realName || nickName, headImage: headImageUrl, isManager, quit }
    })
  })

  function mustManage(userId: number, id: unknown) {
    const { groupId, isManager } = mustBeInGroup(api, userId, id)
    if (!isManager) throw new Refusal('抱歉，该操作仅向群管理员开放')
    return groups.get(groupId)!
  }

  api.post('/im/group/updateGroupName', ({ user, body }) => {
    const group = mustManage(user.id, body.id)
    const name = String(body.name ?? '').trim().slice(0, 30)
    if (!name) throw new Refusal('群名称不能为空')
    const { id, headImageThumb } = Object.assign(group, { name })
    const content = JSON.stringify({ id, name, showGroupName: name, headImageThumb })
    for (const { userId } of peopleOfGroup(api, id)) {
      hub.send(userId, WS_CMD.GROUP_MESSAGE, { type: MESSAGE_TYPE.GROUP_NEW, groupId: id, sendId: user.id, content })
    }
    return true
  })

  api.post('/im/group/manager/add', ({ user, body }) => {
    const { id } = mustManage(user.id, body.groupId)
    const chosen = (body.userIds as unknown[]).map(Number)
    for (const member of peopleOfGroup(api, id)) if (chosen.includes(member.userId)) member.isManager = true
  })

  function leave(member: GroupMember) {
    const { groupId, userId } = member
    member.quit = true
    hub.send(userId, WS_CMD.GROUP_MESSAGE, { type: MESSAGE_TYPE.GROUP_DEL, groupId, sendId: userId, content: '' })
  }
  api.delete('/im/group/quit/:id', ({ user, params }) => leave(mustBeInGroup(api, user.id, params.id)))
  api.delete('/im/group/delete/:id', ({ user, params }) => peopleOfGroup(api, mustManage(user.id, params.id).id).forEach(leave))

  /** Who is in the group of a channel or a contract follows from that. */
  const isFree = ({ id, bizType }: Group) => !bizType && !findGroupChannel(api, id)

  api.post('/im/group/invite', ({ user, body }) => {
    const group = groups.get(mustBeInGroup(api, user.id, body.groupId).groupId)!
    if (!isFree(group)) throw new Refusal('该群聊的成员由所属空间或合约决定')
    for (const friendId of (body.friendIds as unknown[]).map(Number)) {
      if (findFriendship(api, user.id, friendId)) enterGroup(api, friendId, group)
    }
  })
}
