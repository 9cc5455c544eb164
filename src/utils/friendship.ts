/*
 * Carries out friend actions against the back end and brings the friend store and the chat store
 * into line with the answers. Renaming runs through a queue that lives as long as the module and
 * is emptied at logout.
 */
import * as api from '@/api/friend'
import type { Friend } from '@/api/friend'
import type { Id } from '@/common/call'
import { Queues } from '@/common/queues'
import { showToast } from '@/platform/feedback'
import { chatStore } from '@/store/chatStore'
import { friendStore } from '@/store/friendStore'
import { resetAtLogout } from '@/store/resetAtLogout'
import { openChat } from './openChat'

export function goPrivateChat({ id, showNickName, headImage }: Friend) {
  return openChat({ type: 'PRIVATE', targetId: id, showName: showNickName, headImage })
}

/** Updates a friend's names and picture everywhere they are shown. */
export function updateFriendEverywhere(friend: Friend): void {
  friendStore.updateFriend(friend)
  chatStore.updateChatFromFriend(friend)
}

export async function askForFriendship(userId: Id, message: string): Promise<void> {
  const request = await api.applyForFriend({ friendId: userId, remark: message })
  // Either an immediate approval or an existing friendship counts as success, and no request is
  // stored.
  if (request.status === api.RequestStatus.APPROVED || friendStore.isFriend(userId)) return showToast('添加成功，对方已成为您的好友')
  // Only a pending request goes on to the store and the waiting hint.
  if (request.status !== api.RequestStatus.PENDING) return
  friendStore.addRequest(request)
  showToast('对方开启了好友验证,请等待对方通过您的好友申请')
}

const remarks = new Queues()
resetAtLogout({ $reset: () => remarks.clear() })

/** Remarks for one friend go out one after another, so that the last one stays. */
export async function renameFriend(userId: Id, remark: string): Promise<void> {
  // String() gives the ids 7 and '7' the same queue. The stores take the friend that the back end
  // returns, not the typed remark.
  updateFriendEverywhere(await remarks.inTurn(String(userId), () => api.setFriendRemark({ friendId: userId, remarkNickName: remark })))
}
