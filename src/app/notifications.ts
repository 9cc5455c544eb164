import { getGroupCall, getPrivateCall, type CallInfo, type ChatMessage, type FriendRequest } from '@/api/im'
import { MESSAGE_TYPE } from '@/common/enums'
import { showToast } from '@/platform/feedback'
import { openPage } from '@/platform/navigation'
import type { NotificationData } from '@/platform/push'
import { friendStore } from '@/store/friendStore'
import { handleGroupMessage, handlePrivateMessage } from './frames'

/** A call opens no page; the tap only tells when it is over. */
async function openCall(data: NotificationData, getCall: () => Promise<CallInfo>, handle: (message: ChatMessage) => void) {
  const { isChating, userInfos } = await getCall()
  if (!isChating) return showToast('通话已结束')
  const content = userInfos ? JSON.stringify(userInfos) : data.content
  setTimeout(() => handle({ ...data, content } as ChatMessage), 500)
}

/** Waits for the signed-in start, which brings the requests. */
function openFriendRequest(data: NotificationData, isReady: () => boolean) {
  if (!isReady()) {
    setTimeout(openFriendRequest, 1000, data, isReady)
    return
  }
  const { id, sendId } = JSON.parse(data.content ?? '{}') as FriendRequest
  if (friendStore.isInSendRequest(sendId)) void openPage('pages/common/user-info', { id: sendId, requestId: id })
  else showToast('该请求已被处理或撤销')
}

export function openNotification(data: NotificationData, isReady: () => boolean): void {
  if (data.payload?.type === MESSAGE_TYPE.SYSTEM_MESSAGE) {
    void openPage('pages/system-message/system-message', { from: 'push' })
    return
  }
  switch (data.type) {
    case MESSAGE_TYPE.RTC_GROUP_SETUP:
      void openCall(data, () => getGroupCall(data.groupId!), handleGroupMessage).catch(() => {})
      break
    case MESSAGE_TYPE.RTC_SETUP_VIDEO:
    case MESSAGE_TYPE.RTC_SETUP_VOICE:
      void openCall(data, () => getPrivateCall(data.sendId!), handlePrivateMessage).catch(() => {})
      break
    case MESSAGE_TYPE.FRIEND_REQ_APPLY:
      openFriendRequest(data, isReady)
  }
}
