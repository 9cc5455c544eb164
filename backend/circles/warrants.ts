/** The way to a warrant: training, materials, review, and at last its end. */
import { ReviewState, type ReviewDecision } from '@/api/circleMember'
import { noticeKinds } from '@/api/noticeData'
import { ApplyStatus, ValidityType } from '@/api/warrant'
import { CHINA_OFFSET, chinaClock } from '@/common/date'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { endMatter, sendNotice } from '../notices/notices.ts'
import { managersOf, membersOf, tell } from './members.ts'
import type { Circle, Rule, Warrant } from './records.ts'
import { findRule, getDefinition, rulesOf } from './rules.ts'
import { coursesOf, forgetTraining, hasDone } from './training.ts'

export const isHeld = ({ obtainTime, isLapsed }: Warrant): boolean => !!obtainTime && !isLapsed
export const isUnderReview = ({ application }: Warrant): boolean => application?.state === ReviewState.PENDING

/** Whether someone holds, in force, at least one of the warrants that a trading opportunity requires. */
export const holdsAnyWarrant = ({ world }: Api, userId: number, definitionIds: number[]): boolean =>
  !!world.table('warrants').find(warrant => warrant.userId === userId && isHeld(warrant) && definitionIds.includes(warrant.definitionId))

/** The warrants of a circle that are held or on their way, of all members or of one. */
export const warrantsIn = ({ world }: Api, circle: Circle, userId?: number): Warrant[] =>
  world.table('warrants').filter(warrant => warrant.circleId === circle.id && !warrant.isLapsed && (!userId || warrant.userId === userId))

export const circleOf = ({ world }: Api, warrant: Warrant): Circle => world.table('circles').get(warrant.circleId)!
export const nameOf = (api: Api, warrant: Warrant): string => getDefinition(api, warrant.definitionId).credentialName
const ruleOf = (api: Api, warrant: Warrant): Rule => findRule(api, circleOf(api, warrant), warrant.definitionId)!

export function statusOf(api: Api, warrant: Warrant): ApplyStatus {
  if (warrant.obtainTime) return ApplyStatus.ISSUED
  if (isUnderReview(warrant)) return ApplyStatus.UNDER_REVIEW
  const courses = coursesOf(api, circleOf(api, warrant))
  // Without courses and without a review, a new circle would hand its warrants to everybody.
  const hasCondition = courses.length > 0 || ruleOf(api, warrant).needMaterials
  return hasCondition && courses.every(course => hasDone(api, warrant.userId, course)) ? ApplyStatus.MATERIALS_DUE : ApplyStatus.TRAINING
}

function issue(api: Api, warrant: Warrant): void {
  const { validityType, validityDays } = ruleOf(api, warrant)
  const circle = circleOf(api, warrant)
  warrant.obtainTime = Date.now()
  if (validityType !== ValidityType.UNLIMITED) {
    warrant.expireTime = chinaClock(warrant.obtainTime).add(validityDays, validityType === ValidityType.YEARS ? 'year' : 'day').valueOf() - CHINA_OFFSET
    api.deadlines.set('warrant', warrant.id, warrant.expireTime)
  }
  tell(api, circle, warrant.userId, '权证已颁发', `您已获得「${circle.circleName}」颁发的${nameOf(api, warrant)}权证`)
}

/** A member's way to each warrant of the circle. */
export function progressOf(api: Api, circle: Circle, userId: number): Warrant[] {
  const own = warrantsIn(api, circle, userId)
  return rulesOf(api, circle).map(({ definitionId }) =>
    own.find(warrant => warrant.definitionId === definitionId) ?? api.world.table('warrants').add({ circleId: circle.id, definitionId, userId }))
}

/** Issues the warrants that ask only for the finished training. Whatever changes a training record, a course or a rule ends with this. */
export function issueDue(api: Api, circle: Circle, userIds = membersOf(api, circle).map(({ userId }) => userId)): void {
  for (const warrant of userIds.flatMap(userId => progressOf(api, circle, userId))) {
    if (!ruleOf(api, warrant).needMaterials && statusOf(api, warrant) === ApplyStatus.MATERIALS_DUE) issue(api, warrant)
  }
}

export function applyForWarrant(api: Api, warrant: Warrant, reason: string, files: string[]): void {
  const refusals = { [ApplyStatus.TRAINING]: '请先完成培训', [ApplyStatus.UNDER_REVIEW]: '资料已提交，请等待审核', [ApplyStatus.ISSUED]: '您已获得该权证' }
  const status = statusOf(api, warrant)
  if (status !== ApplyStatus.MATERIALS_DUE) throw new Refusal(refusals[status])
  const { needInstructions, haveFiles, needFiles } = ruleOf(api, warrant)
  if (needInstructions && !reason.trim()) throw new Refusal('请填写申请说明')
  if (needFiles && !files.length) throw new Refusal('请上传附件')

  warrant.application = { reason, files: haveFiles ? files : [], time: Date.now(), state: ReviewState.PENDING, remark: '' }
  const circle = circleOf(api, warrant)
  const notice = {
    templateType: 'WTAPR' as const,
    title: '权证申请',
    content: `${api.world.table('users').get(warrant.userId)!.nickName}申请「${circle.circleName}」的${nameOf(api, warrant)}权证`,
    contentData: { circleMemberCredentialId: warrant.id, circleId: circle.id },
    businessGroup: warrant.id,
    industryId: circle.industryId,
  }
  for (const userId of managersOf(api, circle)) {
    // The message centre lists it among the circle reviews, and the industry area among its own notices.
    for (const category of noticeKinds.WTAPR.categories) sendNotice(api, { ...notice, category, userId })
  }
}

/** A rejected application keeps its materials, so that the member can change them and try again. */
export function reviewApplication(api: Api, warrant: Warrant, decision: ReviewDecision, remark = ''): void {
  if (!isUnderReview(warrant)) throw new Refusal('该申请已被处理')
  const isApproved = decision === ReviewState.APPROVED
  if (!isApproved && !remark) throw new Refusal('请输入拒绝理由')

  Object.assign(warrant.application!, { state: decision, remark: isApproved ? '' : remark })
  endMatter(api, warrant.id)
  if (isApproved) issue(api, warrant)
  else tell(api, circleOf(api, warrant), warrant.userId, '权证申请未通过', `您的${nameOf(api, warrant)}权证申请未通过：${remark}`)
}

/** An issued warrant stays on record as lapsed. One that was still on its way is dropped. */
export function lapse(api: Api, warrant: Warrant): void {
  warrant.isLapsed = true
  api.deadlines.clear('warrant', warrant.id)
  endMatter(api, warrant.id)
  if (!warrant.obtainTime) api.world.table('warrants').remove(warrant.id)
}

export function warrantDeadlines(api: Api): void {
  const warrants = api.world.table('warrants')
  api.deadlines.on('warrant', {
    describe(id) {
      const warrant = warrants.get(id)!
      return `${api.world.table('users').get(warrant.userId)!.nickName}的${nameOf(api, warrant)}权证`
    },
    end(id) {
      const warrant = warrants.get(id)!
      const circle = circleOf(api, warrant)
      warrant.expireTime = Math.min(warrant.expireTime!, Date.now())
      lapse(api, warrant)
      // With the old training still counting, the warrant would be issued again at once.
      forgetTraining(api, circle, warrant.userId)
      tell(api, circle, warrant.userId, '权证已到期', `您的${nameOf(api, warrant)}权证已到期，可在「${circle.circleName}」重新培训后获得`)
    },
  })
}
