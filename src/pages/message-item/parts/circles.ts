/*
 * Answers a request to join a circle: the decision is sent first, so a failed call shows no toast
 * and reloads nothing.
 */
import { reviewJoinRequest, ReviewState, type Decision } from '@/api/circleMember'
import { showToast } from '@/platform/feedback'
import type { Act } from './notice'

export const answerJoinRequest = (applyState: Decision): Act => async ({ businessGroup }, host) => {
  await reviewJoinRequest({ id: businessGroup!, applyState })
  showToast(applyState === ReviewState.APPROVED ? '已同意' : '已拒绝')
  await host.reload()
}
