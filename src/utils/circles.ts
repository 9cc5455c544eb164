import type { CirclePerson } from '@/api/circleMember'
import { createBusinessTalk, TalkType } from '@/api/talk'
import { checkReviewNotice, type ApplicationNotice } from '@/api/warrant'
import { getUserId } from '@/common/login'
import { showToast } from '@/platform/feedback'
import { openPage, whileHere } from '@/platform/navigation'
import { openTalk } from './openChat'

/** Opens the user's private talk with a person of a circle. */
export async function createBizChatGroup({ circleId, circleName, industryId, nickName, userId }: CirclePerson): Promise<void> {
  const talk = await whileHere(createBusinessTalk({
    name: [circleName, nickName].filter(Boolean).join('-'),
    bizType: TalkType.CIRCLE,
    bizId: circleId,
    bizName: circleName,
    industryId,
    recvId: userId,
    sendId: getUserId()!,
  }))
  await openTalk(talk)
}

/** Leads from the notice of a warrant application to its review, if the application still waits for the user. */
export async function openWarrantReview(notice: ApplicationNotice): Promise<void> {
  const { pass, msg } = await whileHere(checkReviewNotice(notice))
  if (pass !== 1) return showToast(msg)
  await openPage('pages/circle/operations/personal', { id: notice.circleMemberCredentialId, isCertifyPersonalCenter: 1, circleId: notice.circleId })
}
