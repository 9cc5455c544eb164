import type { Friend, FriendRequest } from '@/api/im'
import { WS_CMD } from '@/common/commands'
import { enums, MESSAGE_TYPE } from '@/common/enums'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Blocked, Friendship } from './records.ts'
import type { User } from '../users/records.ts'
import { sendNotice } from '../notices/notices.ts'

const { PENDING, APPROVED, REJECTE } = enums.REQUEST_STATUS
const BLOCKED = 6

export const findFriendship = ({ world }: Api, userId: number, friendId: unknown): Friendship | undefined =>
  world.table('friendships').find(row => row.userId === userId && row.friendId === Number(friendId))
export const findBlocked = ({ world }: Api, userId: number, blockedId: unknown): Blocked | undefined =>
  world.table('blocked').find(row => row.userId === userId && row.blockedId === Number(blockedId))

/** Who knows whom, and who wants to. */
export function friendCalls(api: Api): void {
  const { world, hub } = api
  const users = world.table('users')
  const friendships = world.table('friendships')
  const requests = world.table('friendRequests')
  const blocked = world.table('blocked')

  function toFriend({ friendId, remark }: Friendship): Friend {
    const { id, nickName, headImageUrl } = users.get(friendId)!
    const online = hub.isOnline(id)
    const showNickName = remark || nickName
    return { id, nickName, remarkNickName: remark, showNickName, headImage: headImageUrl, online, onlineApp: online, onlineWeb: false, deleted: false }
  }

  api.get('/im/friend/list', ({ user }) => friendships.filter(row => row.userId === user.id).map(toFriend))

  function befriend(a: number, b: number) {
    for (const [userId, friendId] of [[a, b], [b, a]] as const) {
      const friendship = findFriendship(api, userId, friendId) ?? friendships.add({ userId, friendId, remark: '' })
      const content = JSON.stringify(toFriend(friendship))
      hub.send(userId, WS_CMD.PRIVATE_MESSAGE, { type: MESSAGE_TYPE.FRIEND_NEW, sendId: friendId, recvId: userId, content })
    }
  }

  const tellRequest = (userId: number, type: number, request: FriendRequest) =>
    hub.send(userId, WS_CMD.PRIVATE_MESSAGE, { type, sendId: request.sendId, recvId: request.recvId, content: JSON.stringify(request) })

  api.post('/im/friend/request/apply', ({ user, body: { friendId, remark = '' } }) => {
    const friend = users.get(friendId)
    if (!friend || friend.deleted) throw new Refusal('用户不存在')
    if (friend.id === user.id) throw new Refusal('不能添加自己为好友')
    if (findFriendship(api, user.id, friend.id)) throw new Refusal('对方已是您的好友')
    if (findBlocked(api, friend.id, user.id)) throw new Refusal('对方拒绝添加好友')
    const earlier = requests.find(row => row.sendId === user.id && row.recvId === friend.id && row.status !== APPROVED)
    const request = earlier ?? requests.add({
      sendId: user.id,
      sendNickName: user.nickName,
      sendHeadImage: user.headImageUrl,
      recvId: friend.id,
      recvNickName: friend.nickName,
      recvHeadImage: friend.headImageUrl,
      remark: '',
      applyTime: '',
      status: PENDING,
    })
    Object.assign(request, { status: PENDING, remark: String(remark).slice(0, 30), applyTime: formatTime(Date.now()).slice(0, 16) })
    // Whoever has been asked by that person already has said yes by asking.
    const crossed = requests.find(row => row.sendId === friend.id && row.recvId === user.id && row.status === PENDING)
    if (crossed) {
      request.status = crossed.status = APPROVED
      befriend(user.id, friend.id)
    }
    else {
      tellRequest(friend.id, MESSAGE_TYPE.FRIEND_REQ_APPLY, request)
      const content = `${user.nickName}申请成为您的好友`
      sendNotice(api, { userId: friend.id, category: 'HYGX', templateType: 'SHHYS', title: '好友申请', content, businessGroup: request.id })
    }
    return request
  })

  api.post('/im/friend/request/page', ({ user, body: { isReceive, current = 1, size = 10 } }) => {
    const rows = requests.filter(row => (isReceive ? row.recvId : row.sendId) === user.id).reverse().sort((a, b) => b.applyTime.localeCompare(a.applyTime))
    return { data: rows.slice((current - 1) * size, current * size), totalCount: rows.length }
  })

  function answerRequest(user: User, id: unknown, status: number, before: number = PENDING): FriendRequest {
    const request = requests.get(id)
    if (request?.recvId !== user.id || request.status !== before) throw new Refusal('该请求已被处理或撤销')
    request.status = status
    return request
  }

  api.post('/im/friend/request/approve', ({ user, query }) => {
    const request = answerRequest(user, query.id, APPROVED)
    for (const userId of [request.sendId, request.recvId]) tellRequest(userId, MESSAGE_TYPE.FRIEND_REQ_APPROVE, request)
    befriend(request.sendId, request.recvId)
  })
  api.post('/im/friend/request/reject', ({ user, query }) => {
    const request = answerRequest(user, query.id, REJECTE)
    for (const userId of [request.sendId, request.recvId]) tellRequest(userId, MESSAGE_TYPE.FRIEND_REQ_REJECT, request)
  })
  api.post('/im/friend/request/blocking', ({ user, query }) => {
    const { sendId } = answerRequest(user, query.id, BLOCKED)
    if (!findBlocked(api, user.id, sendId)) blocked.add({ userId: user.id, blockedId: sendId })
  })
  api.post('/im/friend/request/cancelBlocking', ({ user, query }) => {
    const { sendId } = answerRequest(user, query.id, PENDING, BLOCKED)
    const row = findBlocked(api, user.id, sendId)
    if (row) blocked.remove(row.id)
  })

  api.delete('/im/friend/delete/:id', ({ user, params }) => {
    const friendId = Number(params.id)
    for (const row of [findFriendship(api, user.id, friendId), findFriendship(api, friendId, user.id)]) if (row) friendships.remove(row.id)
    for (const userId of [user.id, friendId]) {
      hub.send(userId, WS_CMD.PRIVATE_MESSAGE, { type: MESSAGE_TYPE.FRIEND_DEL, sendId: user.id, recvId: friendId, content: '' })
    }
  })

  api.put('/im/friend/update/remark', ({ user, body: { friendId, remarkNickName = '' } }) => {
    const friendship = findFriendship(api, user.id, friendId)
    if (!friendship) throw new Refusal('对方不是您的好友')
    friendship.remark = String(remarkNickName).trim().slice(0, 30)
    return toFriend(friendship)
  })

  hub.onPresence((userId, isOnline) => {
    for (const { userId: friendId } of friendships.filter(row => row.friendId === userId)) {
      hub.send(friendId, WS_CMD.PRIVATE_MESSAGE, {
        type: MESSAGE_TYPE.FRIEND_ONLINE,
        sendId: userId,
        recvId: friendId,
        content: JSON.stringify({ userId, online: isOnline, onlineApp: isOnline }),
      })
    }
  })

  api.post('/im/blacklist/add', ({ user, query }) => {
    if (!findBlocked(api, user.id, query.userId)) blocked.add({ userId: user.id, blockedId: Number(query.userId) })
  })
  api.delete('/im/blacklist/remove', ({ user, query }) => {
    const row = findBlocked(api, user.id, query.userId)
    if (row) blocked.remove(row.id)
  })

  api.get('/im/user/find/:id', ({ user, params }) => {
    const found = users.get(params.id)
    if (!found) throw new Refusal('用户不存在')
    const { id, nickName, headImageUrl, did } = found
    return { id, nickName, did, headImage: headImageUrl, headImageThumb: headImageUrl, isInBlacklist: !!findBlocked(api, user.id, id) }
  })
  api.get('/im/user/search', ({ query }) => {
    const word = String(query.name ?? '').trim()
    const found = word ? users.filter(row => !row.deleted && (row.nickName.includes(word) || row.phoneNo === word)) : []
    return found.slice(0, 50).map(({ id, nickName, headImageUrl, isBanned, phoneNo }) =>
      ({ id, nickName, headImage: headImageUrl, online: hub.isOnline(id), status: 0, isBanned, userName: nickName, phone: phoneNo === word ? phoneNo : '' }))
  })
}
