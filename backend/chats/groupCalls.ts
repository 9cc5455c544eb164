import { addGroupManagers, deleteGroup, getGroup, getGroupMembers, getGroups, inviteToGroup, quitGroup, removeGroupManagers, renameGroup } from '@/api/group'
import { findFriendship, hasBlocked } from '../contacts/friends.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import * as groups from './groups.ts'
import { mustBeInGroup } from './members.ts'
import { personInChat } from './names.ts'
import { findGroupChannel, mayQuitGroup } from './owners.ts'
import { quit } from './quitting.ts'
import { findTalkOfGroup } from './talks.ts'

const membersFollowOwner = '该群聊的成员由所属空间或合约决定'

/** What members do with their groups. A group that another area owns changes only through that area. */
export function groupCalls(api: Api): void {
  const members = api.world.table('groupMembers')

  function mustManage(userId: number, groupId: number) {
    if (!mustBeInGroup(api, userId, groupId).isManager) throw new Refusal('抱歉，该操作仅向群管理员开放')
  }

  api.answer(getGroups, {}, user => members.filter(row => row.userId === user.id).map(member => groups.toGroup(api, member)))
  api.answer(getGroup, { id: read.id }, (user, { id }) => groups.toGroup(api, mustBeInGroup(api, user.id, id)))

  api.answer(getGroupMembers, { id: read.id }, (user, { id }) => {
    mustBeInGroup(api, user.id, id)
    return members.filter(row => row.groupId === id).map(({ userId, isManager, quit }) => {
      const { nickName, headImageUrl } = personInChat(api, userId, id)
      return { userId, showNickName: nickName, headImage: headImageUrl, isManager, quit }
    })
  })

  api.answer(renameGroup, { id: read.id, name: read.text(30) }, (user, { id, name }) => {
    mustManage(user.id, id)
    if (findGroupChannel(api, id)) throw new Refusal('该群聊的名称由所属空间或合约决定')
    if (!name.trim()) throw new Refusal('群名称不能为空')
    groups.renameGroup(api, id, name.trim())
    return true
  })

  for (const [change, isManager] of [[addGroupManagers, true], [removeGroupManagers, false]] as const) {
    api.answer(change, { groupId: read.id, userIds: read.list(read.id) }, (user, { groupId, userIds }) => {
      mustManage(user.id, groupId)
      if (findGroupChannel(api, groupId)) throw new Refusal(membersFollowOwner)
      if (!userIds.every(userId => groups.findGroupMember(api, userId, groupId))) throw new Refusal('对方不在该群聊中')
      const { ownerId } = api.world.table('groups').get(groupId)!
      if (!isManager && userIds.some(userId => userId === ownerId)) throw new Refusal('不能移除群主')
      for (const userId of userIds) groups.setGroupManager(api, userId, groupId, isManager)
    })
  }

  api.answer(inviteToGroup, { groupId: read.id, friendIds: read.list(read.id) }, (user, { groupId, friendIds }) => {
    mustBeInGroup(api, user.id, groupId)
    if (findGroupChannel(api, groupId)) throw new Refusal(membersFollowOwner)
    if (findTalkOfGroup(api, groupId)) throw new Refusal('该沟通仅限双方参与')
    if (!friendIds.every(friendId => findFriendship(api, user.id, friendId))) throw new Refusal('对方不是您的好友')
    if (friendIds.some(friendId => hasBlocked(api, friendId, user.id))) throw new Refusal('对方已拒收您的消息')
    for (const friendId of friendIds) groups.enterGroup(api, friendId, groupId)
  })

  api.answer(quitGroup, { id: read.id }, (user, { id }) => {
    mustBeInGroup(api, user.id, id)
    if (!mayQuitGroup(api, user.id, id)) throw new Refusal(membersFollowOwner)
    quit(api, user.id, id)
  })

  api.answer(deleteGroup, { id: read.id }, (user, { id }) => {
    mustBeInGroup(api, user.id, id)
    if (findGroupChannel(api, id)) throw new Refusal(membersFollowOwner)
    if (findTalkOfGroup(api, id)?.askerId === user.id) return groups.leaveGroup(api, user.id, id)
    mustManage(user.id, id)
    groups.dissolveGroup(api, id)
  })
}
