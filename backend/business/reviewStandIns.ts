import { EconomyStatus } from '@/api/economy'
import { OpportunityStatus } from '@/api/opportunity'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { StandInButton, StandInItem } from '../core/standIns.ts'
import { decideEntity } from './entities.ts'
import { decideOpportunity, toTradingOpportunity } from './opportunities.ts'
import type { Opportunity } from './records.ts'

export const OPPORTUNITY_REVIEW = '交易机会审核'
export const OPPORTUNITY_WATCH = '已发布的交易机会'
export const AUTO_REVIEW = '经济体自动审核'

const withReason = (label: string, example: string, decide: (reason: string) => void): StandInButton => ({
  label,
  fields: { reason: { label: '原因', value: example } },
  press({ reason = '' }) {
    if (!reason.trim()) throw new Refusal('请填写原因')
    decide(reason.trim())
  },
})

/** The platform's operator, who reviews opportunities, and the automatic review that an entity passes before the industry's reviewers see it. */
export function reviewStandIns(api: Api): void {
  const inState = (status: OpportunityStatus) => api.world.table('opportunities').filter(row => row.status === status)

  function toItem(opportunity: Opportunity, buttons: StandInButton[]): StandInItem {
    const { id, inviteName, inviteContent, spaceName, categoryOneName, categoryTwoName, pictureUrls, attachmentUrls } = toTradingOpportunity(api, opportunity)
    const files = attachmentUrls.map(({ fileName, fileUrl }) => `附件：${fileName} ${fileUrl}`)
    const lines = [`${spaceName}，${categoryOneName} > ${categoryTwoName}`, inviteContent, ...files]
    return { id, title: inviteName, lines, pictures: pictureUrls, buttons }
  }

  api.standIns.add(OPPORTUNITY_REVIEW, () => inState(OpportunityStatus.UNDER_REVIEW).map(opportunity => toItem(opportunity, [
    { label: '通过', press: () => decideOpportunity(api, opportunity, OpportunityStatus.PUBLISHED) },
    withReason('驳回', '合作需求描述不完整，请补充数量与交付时间', reason => decideOpportunity(api, opportunity, OpportunityStatus.REJECTED, reason)),
  ])))

  api.standIns.add(OPPORTUNITY_WATCH, () => inState(OpportunityStatus.PUBLISHED).map(opportunity => toItem(opportunity, [
    withReason('强制下架', '信息与实际情况不符', reason => decideOpportunity(api, opportunity, OpportunityStatus.TAKEN_DOWN_BY_PLATFORM, reason)),
  ])))

  api.standIns.add(AUTO_REVIEW, () => api.world.table('economyEntities').filter(({ status }) => status === EconomyStatus.AUTO_REVIEW).map(entity => ({
    id: entity.id,
    title: entity.profile.name,
    lines: [entity.profile.tags.join('、'), entity.profile.introduce],
    pictures: entity.profile.files,
    buttons: [
      { label: '通过', press: () => decideEntity(api, entity, EconomyStatus.AWAITS_REVIEWER) },
      withReason('驳回', '图片含有联系方式，请更换', reason => decideEntity(api, entity, EconomyStatus.AUTO_REJECTED, { reason })),
    ],
  })))
}
