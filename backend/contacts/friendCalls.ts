import { AccountStatus, addToBlacklist, deleteFriend, getFriends, getProfile, removeFromBlacklist, searchUsers, setFriendRemark } from '@/api/friend'
import { MessageType } from '@/api/message'
import { WS_CMD } from '@/common/commands'
import { isFound } from '@/common/isFound'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { byNickname } from '../users/users.ts'
import { block, findFriendship, hasBlocked, tellFriend, toFriend, unblock, unfriend } from './friends.ts'

const mostFoundUsers = 50

/** A person's friends and blacklist, and the ways to find other people. */
export function friendCalls(api: Api): void {
  const { world, hub } = api
  const users = world.table('users')
  const friendships = world.table('friendships')

  function mustExist(userId: number) {
    const found = users.get(userId)
    if (!found) throw new Refusal('用户不存在')
    return found
  }

  api.answer(getFriends, {}, user => friendships.filter(row => row.userId === user.id).map(row => toFriend(api, row)))
  api.answer(deleteFriend, { id: read.id }, (user, { id }) => unfriend(api, user.id, id))

  api.answer(setFriendRemark, { friendId: read.id, remarkNickName: read.text(30) }, (user, { friendId, remarkNickName }) => {
    const friendship = findFriendship(api, user.id, friendId)
    if (!friendship) throw new Refusal('对方不是您的好友')
    friendship.remark = remarkNickName.trim()
    tellFriend(api, friendship)
    return toFriend(api, friendship)
  })
  api.events.on('profileChanged', ({ userId }) => {
    for (const friendship of friendships.filter(({ friendId }) => friendId === userId)) tellFriend(api, friendship)
  })

  hub.onPresence((userId, online) => {
    const content = JSON.stringify({ userId, online, onlineApp: online })
    for (const { friendId } of friendships.filter(row => row.userId === userId)) {
      hub.send(friendId, WS_CMD.PRIVATE_MESSAGE, { type: MessageType.FRIEND_ONLINE, sendId: userId, recvId: friendId, content })
    }
  })

  api.answer(addToBlacklist, { userId: read.id }, (user, { userId }) => {
    if (userId === user.id) throw new Refusal('不能将自己加入黑名单')
    block(api, user.id, mustExist(userId).id)
  })
  api.answer(removeFromBlacklist, { userId: read.id }, (user, { userId }) => unblock(api, user.id, userId))

  api.answer(getProfile, { id: read.id }, (user, { id }) => {
    const found = mustExist(id)
    const { nickName, headImageUrl } = byNickname(found)
    return { id, nickName, did: found.did, headImage: headImageUrl, headImageThumb: headImageUrl, isInBlacklist: hasBlocked(api, user.id, id) }
  })

  api.answer(searchUsers, { name: read.optional(read.text(200), '') }, (_user, { name }) => {
    const word = name.trim()
    const found = word ? users.filter(row => !row.deleted && (isFound(row.nickName, word) || row.phoneNo === word)) : []
    return found.slice(0, mostFoundUsers).map((found) => {
      const { id, isBanned, phoneNo } = found
      const { nickName, headImageUrl } = byNickname(found)
      return {
        id,
        nickName,
        userName: nickName,
        headImage: headImageUrl,
        online: hub.isOnline(id),
        status: AccountStatus.ACTIVE,
        isBanned,
        phone: phoneNo === word ? phoneNo : '',
      }
    })
  })
}
