import { applyForFriend, approveRequest, blockRequest, getFriendRequests, rejectRequest, RequestStatus, unblockRequest } from '@/api/friend'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { User } from '../users/records.ts'
import { block, unblock } from './friends.ts'
import { approve, askForFriendship, reject, toFriendRequest } from './requests.ts'

const { PENDING, BLOCKED } = RequestStatus

export function requestCalls(api: Api): void {
  const requests = api.world.table('friendRequests')

  api.answer(applyForFriend, { friendId: read.id, remark: read.optional(read.text(30), '') }, (user, { friendId, remark }) =>
    toFriendRequest(api, askForFriendship(api, user, friendId, remark)))

  api.answer(getFriendRequests, { isReceive: read.boolean, current: read.paging.current, size: read.paging.pageSize }, (user, { isReceive, current, size }) => {
    const newestFirst = requests.filter(row => (isReceive ? row.recvId : row.sendId) === user.id).sort((a, b) => b.time - a.time)
    return pageOf(newestFirst.map(request => toFriendRequest(api, request)), { current, pageSize: size })
  })

  function mustHaveReceived(user: User, id: number, status: RequestStatus) {
    const request = requests.get(id)
    if (request?.recvId !== user.id || request.status !== status) throw new Refusal('该请求已被处理或撤销')
    return request
  }

  api.answer(approveRequest, { id: read.id }, (user, { id }) => approve(api, mustHaveReceived(user, id, PENDING)))
  api.answer(rejectRequest, { id: read.id }, (user, { id }) => reject(api, mustHaveReceived(user, id, PENDING)))

  api.answer(blockRequest, { id: read.id }, (user, { id }) => {
    const request = mustHaveReceived(user, id, PENDING)
    request.status = BLOCKED
    block(api, user.id, request.sendId)
  })

  api.answer(unblockRequest, { id: read.id }, (user, { id }) => {
    const request = mustHaveReceived(user, id, BLOCKED)
    request.status = PENDING
    unblock(api, user.id, request.sendId)
  })
}
