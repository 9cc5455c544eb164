import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { dissolveGroup, enterGroup, leaveGroup, mustBeInGroup, peopleOfGroup, renameGroup, toGroup } from './groups.ts'
import { findGroupChannel } from './owners.ts'
import type { Group } from './records.ts'
import { findFriendship } from '../contacts/friendCalls.ts'

/** The groups in which people chat, and what their members do with them. */
export function groupCalls(api: Api): void {
  const { world } = api
  const groups = world.table('groups')
  const members = world.table('groupMembers')

  api.get('/im/group/list', ({ user }) => members.filter(row => row.userId === user.id).map(row => toGroup(api, row)))
  api.get('/im/group/find/:id', ({ user, params }) => toGroup(api, mustBeInGroup(api, user.id, Number(params.id))))
  api.get('/im/group/members/:id', ({ user, params }) => {
    mustBeInGroup(api, user.id, Number(params.id))
    return members.filter(row => row.groupId === Number(params.id)).map(({ userId, isManager, quit }) => {
      const { realName, nickName, headImageUrl } = world.table('users').get(userId)!
      return { userId, showNickName: realName || nickName, headImage: headImageUrl, isManager, quit }
    })
  })

  function mustManage(userId: number, id: unknown) {
    const { groupId, isManager } = mustBeInGroup(api, userId, Number(id))
    if (!isManager) throw new Refusal('抱歉，该操作仅向群管理员开放')
    return groups.get(groupId)!
  }

  api.post('/im/group/updateGroupName', ({ user, body }) => {
    const group = mustManage(user.id, body.id)
    const name = String(body.name ?? '').trim().slice(0, 30)
    if (!name) throw new Refusal('群名称不能为空')
    renameGroup(api, group.id, name)
    return true
  })

  api.post('/im/group/manager/add', ({ user, body }) => {
    const { id } = mustManage(user.id, body.groupId)
    const chosen = (body.userIds as unknown[]).map(Number)
    for (const member of peopleOfGroup(api, id)) if (chosen.includes(member.userId)) member.isManager = true
  })

  api.delete('/im/group/quit/:id', ({ user, params }) => leaveGroup(api, user.id, Number(params.id)))
  api.delete('/im/group/delete/:id', ({ user, params }) => dissolveGroup(api, mustManage(user.id, params.id).id))

  /** Who is in the group of a channel or a contract follows from that. */
  const isFree = ({ id, bizType }: Group) => !bizType && !findGroupChannel(api, id)

  api.post('/im/group/invite', ({ user, body }) => {
    const group = groups.get(mustBeInGroup(api, user.id, Number(body.groupId)).groupId)!
    if (!isFree(group)) throw new Refusal('该群聊的成员由所属空间或合约决定')
    for (const friendId of (body.friendIds as unknown[]).map(Number)) {
      if (findFriendship(api, user.id, friendId)) enterGroup(api, friendId, group)
    }
  })
}
