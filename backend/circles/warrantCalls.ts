import { toBit } from '@/api/circle'
import { ReviewState } from '@/api/circleMember'
import { applicationLimits, checkReviewNotice, getMemberWarrant, getOwnWarrants, getWarrantApplications, getWarrantProgress } from '@/api/warrant'
import { ReviewFilter, reviewMaterials, submitMaterials, WarrantStatus, type HeldWarrant, type MemberWarrant } from '@/api/warrant'
import { DAY } from '@/common/date'
import { formatIfSet, formatTime, mustHaveSeen, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { requireCircle, requireManaged } from './circles.ts'
import { isManager, mustBeMember, toPerson } from './members.ts'
import type { Warrant } from './records.ts'
import { findRule, getDefinition, noMaterials, toMaterialTerms } from './rules.ts'
import { applyForWarrant, circleOf, isUnderReview, nameOf, progressOf, reviewApplication, statusOf, warrantsIn } from './warrants.ts'

/** A warrant counts as expiring soon during its last thirty days. */
const warningPeriod = 30 * DAY

export function warrantCalls(api: Api): void {
  const { world } = api
  const warrants = world.table('warrants')

  function toApplication(warrant: Warrant): MemberWarrant {
    const { id, userId, definitionId, application } = warrant
    const circle = circleOf(api, warrant)
    return {
      ...toPerson(api, circle, userId),
      ...toMaterialTerms(findRule(api, circle, definitionId) ?? noMaterials),
      id,
      credentialDefinitionId: definitionId,
      credentialName: nameOf(api, warrant),
      phoneNo: world.table('users').get(userId)!.phoneNo,
      applyReason: application?.reason,
      materialsList: application?.files,
      applyTime: formatIfSet(application?.time),
      reviewState: application?.state,
      reviewRemark: application?.remark,
      expireTime: formatIfSet(warrant.expireTime),
    }
  }

  function toHeld({ id, definitionId, obtainTime, expireTime, isLapsed }: Warrant): HeldWarrant {
    const { credentialName, credentialDesc } = getDefinition(api, definitionId)
    return {
      id,
      credentialDefinitionId: definitionId,
      credentialName,
      credentialDesc,
      credentialStatus: isLapsed ? WarrantStatus.LAPSED : WarrantStatus.VALID,
      expiringSoon: toBit(!isLapsed && expireTime && expireTime - Date.now() < warningPeriod),
      obtainTime: formatTime(obtainTime!),
      expireTime: formatIfSet(expireTime),
    }
  }

  function requireWarrant(id: number): Warrant {
    const warrant = warrants.get(id)
    if (!warrant || warrant.isLapsed) throw new Refusal('该申请已失效')
    return warrant
  }

  api.answer(getWarrantProgress, { circleId: read.id }, (user, { circleId }) => {
    const circle = requireCircle(api, circleId)
    mustBeMember(api, circle, user.id)
    return progressOf(api, circle, user.id).map(warrant => ({
      id: warrant.id,
      credentialName: nameOf(api, warrant),
      applyStatus: statusOf(api, warrant),
      needMaterials: findRule(api, circle, warrant.definitionId)!.needMaterials,
    }))
  })

  api.answer(getMemberWarrant, { id: read.id }, (user, { id }) => {
    const warrant = warrants.get(id)
    if (!warrant) return null
    if (warrant.userId !== user.id) requireManaged(api, user.id, warrant.circleId)
    return toApplication(warrant)
  })

  const materials = { applyReason: read.text(applicationLimits.reason), materialsList: read.list(read.url, applicationLimits.files) }
  api.answer(submitMaterials, { id: read.id, ...materials }, (user, { id, applyReason, materialsList }) => {
    const warrant = requireWarrant(id)
    if (warrant.userId !== user.id) throw new Refusal('只能提交自己的申请')
    applyForWarrant(api, warrant, applyReason, materialsList)
  })

  api.answer(getWarrantApplications, { circleId: read.id, reviewState: read.oneOf(ReviewFilter) }, (user, { circleId, reviewState }) =>
    warrantsIn(api, requireManaged(api, user.id, circleId))
      .filter(warrant => warrant.application && isUnderReview(warrant) === (reviewState === ReviewFilter.PENDING))
      .sort((a, b) => b.application!.time - a.application!.time)
      .map(toApplication))

  const decision = {
    reviewState: read.oneOf([ReviewState.APPROVED, ReviewState.REJECTED]),
    reviewRemark: read.text(applicationLimits.remark),
    seen: read.optional(read.time),
  }
  api.answer(reviewMaterials, { id: read.id, ...decision }, (user, { id, reviewState, reviewRemark, seen }) => {
    const warrant = requireWarrant(id)
    requireManaged(api, user.id, warrant.circleId)
    mustHaveSeen(toApplication(warrant).applyTime, seen)
    reviewApplication(api, warrant, reviewState, reviewRemark.trim())
  })

  function whyNotReview(userId: number, warrant: Warrant | undefined): string {
    if (!warrant) return '该申请已失效'
    if (!isManager(api, circleOf(api, warrant), userId)) return '您已不是该圈子的圈主'
    return isUnderReview(warrant) ? '' : '该申请已被处理'
  }

  api.answer(checkReviewNotice, { circleMemberCredentialId: read.id }, (user, { circleMemberCredentialId }) => {
    const msg = whyNotReview(user.id, warrants.get(circleMemberCredentialId))
    return { pass: toBit(!msg), msg }
  })

  api.answer(getOwnWarrants, { industryId: read.optional(read.id) }, (user, { industryId }) => world.table('circles')
    .filter(circle => !industryId || circle.industryId === industryId)
    .map(({ id, circleName }) => ({
      circleId: id,
      circleName,
      credentialList: warrants.filter(warrant => warrant.circleId === id && warrant.userId === user.id && !!warrant.obtainTime).reverse().map(toHeld),
    }))
    .filter(({ credentialList }) => credentialList.length))
}
