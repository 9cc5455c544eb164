import type { FriendRequest } from '@/api/friend'
import { type CallInfo, getGroupCall, getPrivateCall, MessageType } from '@/api/message'
import { tellFailure } from '@/common/failures'
import { showToast } from '@/platform/feedback'
import { goBackTo, openPage, topPage } from '@/platform/navigation'
import type { NotificationData } from '@/platform/push'
import { friendStore } from '@/store/friendStore'

interface AppState { isInit: boolean, isExit: boolean }

/** A tap on a call notification opens no page; it only shows a toast if the call has ended. */
const tellCallEnd = ({ isChating }: CallInfo) => { if (!isChating) showToast('通话已结束') }

function openFriendRequest(data: NotificationData) {
  const { id, sendId } = JSON.parse(data.content ?? '{}') as FriendRequest
  if (friendStore.isAskedBy(sendId)) void openPage('pages/common/user-info', { id: sendId, requestId: id })
  else showToast('该请求已被处理或撤销')
}

/** Whoever is among the notices goes back to their categories, so that these don't pile up. Other pages may hold unsent texts and stay open below. */
function openNotices() {
  const isAmongNotices = /^pages\/(system-message|message-item)\//.test(topPage()?.path ?? '')
  if (!isAmongNotices || !goBackTo('pages/system-message/system-message')) void openPage('pages/system-message/system-message', { from: 'push' })
}

export function openNotification(data: NotificationData, app: AppState): void {
  if (app.isExit) return
  if (data.payload?.type === MessageType.SYSTEM_MESSAGE) {
    return openNotices()
  }
  switch (data.type) {
    case MessageType.RTC_GROUP_SETUP:
      getGroupCall({ groupId: data.groupId! }).then(tellCallEnd).catch(tellFailure)
      break
    case MessageType.RTC_SETUP_VIDEO:
    case MessageType.RTC_SETUP_VOICE:
      getPrivateCall({ uid: data.sendId! }).then(tellCallEnd).catch(tellFailure)
      break
    case MessageType.FRIEND_REQ_APPLY:
      // Friend requests are known only after the signed-in start has loaded them.
      if (app.isInit) openFriendRequest(data)
      else setTimeout(openNotification, 1000, data, app)
  }
}
