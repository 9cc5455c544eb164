import { getGroupCall, getPrivateCall, getServerTime } from '@/api/message'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'

/** What the app asks the messaging service beside messages. */
export function serviceCalls(api: Api): void {
  api.answer(getServerTime, {}, () => Date.now())

  // The app can't start a voice or video call, so none is ever running.
  api.answer(getGroupCall, { groupId: read.id }, () => ({ isChating: false, userInfos: [] }))
  api.answer(getPrivateCall, { uid: read.id }, () => ({ isChating: false }))
}
