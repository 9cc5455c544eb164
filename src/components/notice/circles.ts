/*
 * Answers a request to join; the toast and the reload follow only once the decision has been sent
 * successfully.
 */
import { reviewJoinRequest, ReviewState, type ReviewDecision } from '@/api/circleMember'
import { showToast } from '@/platform/feedback'
import type { Act } from './notice'

export const answerJoinRequest = (applyState: ReviewDecision): Act => async ({ businessGroup }, host) => {
  await reviewJoinRequest({ id: businessGroup!, applyState })
  showToast(applyState === ReviewState.APPROVED ? '已同意' : '已拒绝')
  await host.reload()
}
