import { RequestStatus, type FriendRequest } from '@/api/friend'
import { MessageType } from '@/api/message'
import { WS_CMD } from '@/common/commands'
import { formatMinute, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { endMatter, sendNotice } from '../notices/notices.ts'
import type { User } from '../users/records.ts'
import { byNickname } from '../users/users.ts'
import { befriend, findFriendship, hasBlocked, unfriend } from './friends.ts'
import type { Request } from './records.ts'

const { PENDING, APPROVED, REJECTED } = RequestStatus

export function toFriendRequest({ world }: Api, { time, ...request }: Request): FriendRequest {
  const sender = byNickname(world.table('users').get(request.sendId)!)
  const receiver = byNickname(world.table('users').get(request.recvId)!)
  return {
    ...request,
    sendNickName: sender.nickName,
    sendHeadImage: sender.headImageUrl,
    recvNickName: receiver.nickName,
    recvHeadImage: receiver.headImageUrl,
    applyTime: formatMinute(time),
  }
}

function tell(api: Api, userIds: number[], type: number, request: Request) {
  const { sendId, recvId } = request
  const content = JSON.stringify(toFriendRequest(api, request))
  for (const userId of userIds) api.hub.send(userId, WS_CMD.PRIVATE_MESSAGE, { type, sendId, recvId, content })
}

/** Asks someone to be friends. An earlier request to that person is renewed. */
export function askForFriendship(api: Api, user: User, friendId: number, remark: string): Request {
  const requests = api.world.table('friendRequests')
  const friend = api.world.table('users').get(friendId)
  if (!friend || friend.deleted) throw new Refusal('用户不存在')
  if (friendId === user.id) throw new Refusal('不能添加自己为好友')
  if (findFriendship(api, user.id, friendId)) throw new Refusal('对方已是您的好友')
  if (hasBlocked(api, friendId, user.id)) throw new Refusal('对方拒绝添加好友')

  const fields = { sendId: user.id, recvId: friendId, remark, time: Date.now(), status: PENDING }
  const earlier = requests.find(row => row.sendId === user.id && row.recvId === friendId && row.status !== APPROVED)
  const request: Request = earlier ? Object.assign(earlier, fields) : requests.add(fields)

  // When two people ask each other, both have agreed.
  const opposite = requests.find(row => row.sendId === friendId && row.recvId === user.id && row.status === PENDING)
  if (opposite) {
    request.status = APPROVED
    approve(api, opposite)
    return request
  }
  if (!friend.isManualApprove) {
    approve(api, request)
    return request
  }
  tell(api, [friendId], MessageType.FRIEND_REQ_APPLY, request)
  const content = `${user.nickName}申请成为您的好友`
  sendNotice(api, { userId: friendId, templateType: 'SHHYS', title: '好友申请', content, businessGroup: request.id })
  return request
}

/** Nobody is friends with a cancelled account, or can answer its requests. */
export function followCancellations(api: Api): void {
  const requests = api.world.table('friendRequests')
  api.events.on('accountCancelled', ({ userId }) => {
    for (const { friendId } of api.world.table('friendships').filter(row => row.userId === userId)) unfriend(api, userId, friendId)
    for (const request of requests.filter(({ sendId, recvId, status }) => status === PENDING && [sendId, recvId].includes(userId))) {
      requests.remove(request.id)
      tell(api, [request.sendId, request.recvId], MessageType.FRIEND_REQ_RECALL, request)
      endMatter(api, request.id)
    }
  })
}

export function approve(api: Api, request: Request): void {
  request.status = APPROVED
  tell(api, [request.sendId, request.recvId], MessageType.FRIEND_REQ_APPROVE, request)
  befriend(api, request.sendId, request.recvId)
}

export function reject(api: Api, request: Request): void {
  request.status = REJECTED
  tell(api, [request.sendId, request.recvId], MessageType.FRIEND_REQ_REJECT, request)
  const content = `${api.world.table('users').get(request.recvId)!.nickName}拒绝了您的好友申请`
  sendNotice(api, { userId: request.sendId, templateType: 'SHHYJ', title: '好友申请未通过', content })
}
