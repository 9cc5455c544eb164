import { EconomyStatus } from '@/api/economy'
import { OPPORTUNITY_TYPE, OpportunityStatus, type TradingOpportunity } from '@/api/opportunity'
import { ToolCode } from '@/api/tool'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { enterpriseNameOf } from '../spaces/identities.ts'
import { Spaces } from '../spaces/spaces.ts'
import { holdersOf, holds, onHoldingsChanged } from '../tools/holdings.ts'
import { entityOfSpace, industryOfProject, toEconomyEntity } from './entities.ts'
import type { Offer, Opportunity } from './records.ts'

const { UNDER_REVIEW, PUBLISHED, REJECTED, TAKEN_DOWN, TAKEN_DOWN_BY_PLATFORM } = OpportunityStatus

/** The opportunities that pass the test, the last changed first. */
export const opportunitiesWhere = ({ world }: Api, test: (opportunity: Opportunity) => boolean): Opportunity[] =>
  world.table('opportunities').filter(test).sort((a, b) => b.updateTime - a.updateTime || b.id - a.id)

/** What everybody may see: of all industries, of one, or of one economy entity. */
export function publishedOpportunities(api: Api, industryId?: number, economicId?: number): TradingOpportunity[] {
  const entity = api.world.table('economyEntities').get(economicId)
  const isInScope = (row: Opportunity) => (!industryId || row.industryId === industryId) && (!economicId || row.spaceId === entity?.spaceId)
  return opportunitiesWhere(api, row => row.status === PUBLISHED && isInScope(row)).map(row => toTradingOpportunity(api, row))
}

/** Checks an offer and answers what its submission writes. A file keeps the time at which it was first handed in. */
function toSubmission({ world }: Api, submitBy: number, industryId: number, offer: Offer, former?: Offer) {
  if (!world.table('categories').get(offer.categoryId)?.parentId) throw new Refusal('分类不存在，请重新选择')
  if (offer.warrantIds.some(id => world.table('warrantDefinitions').get(id)?.industryId !== industryId)) throw new Refusal('权证不存在，请重新选择')
  const attachments = offer.attachments.map((file) => {
    const known = former?.attachments.find(({ fileUrl }) => fileUrl === file.fileUrl)
    return { ...file, createTime: known?.createTime ?? formatTime(Date.now()) }
  })
  return { ...offer, attachments, warrantIds: [...new Set(offer.warrantIds)], submitBy, status: UNDER_REVIEW, reason: '', updateTime: Date.now() }
}

export function addOpportunity(api: Api, createBy: number, nodeId: number, offer: Offer): Opportunity {
  const { spaceId, entId } = new Spaces(api).memberAt(createBy, nodeId)!
  const industryId = industryOfProject(api, spaceId)
  const submission = toSubmission(api, createBy, industryId, offer)
  return api.world.table('opportunities').add({ ...submission, spaceId, nodeId, industryId, createBy, entId, viewerIds: [] })
}

/** Whoever can't manage an opportunity any more must not be asked about it either. */
const hasCreator = (api: Api, { createBy, nodeId }: Opportunity) => holds(api, createBy, nodeId, ToolCode.TRADING_OPPORTUNITY_MANAGE)

function passOn(api: Api, opportunity: Opportunity, userId: number) {
  const { entId } = new Spaces(api).memberAt(userId, opportunity.nodeId)!
  Object.assign(opportunity, { createBy: userId, entId })
}

export function resubmitOpportunity(api: Api, submitBy: number, opportunity: Opportunity, offer: Offer): void {
  Object.assign(opportunity, toSubmission(api, submitBy, opportunity.industryId, offer, opportunity))
  if (!hasCreator(api, opportunity)) passOn(api, opportunity, submitBy)
}

/** An opportunity passes to another holder of the tool when its creator has lost it. Without one it is taken down, since nobody could answer a buyer. */
export function followCreators(api: Api): void {
  onHoldingsChanged(api, () => {
    for (const opportunity of opportunitiesWhere(api, ({ status }) => status === UNDER_REVIEW || status === PUBLISHED)) {
      if (hasCreator(api, opportunity)) continue
      const { nodeId, industryId, name } = opportunity
      const [userId] = holdersOf(api, nodeId, ToolCode.TRADING_OPPORTUNITY_MANAGE)
      if (!userId) {
        Object.assign(opportunity, { status: TAKEN_DOWN, updateTime: Date.now() })
        continue
      }
      passOn(api, opportunity, userId)
      sendNotice(api, { userId, industryId, templateType: 'XTXX', title: '交易机会联系人变更', content: `原联系人已无权限，交易机会「${name}」由您继续负责` })
    }
  })
}

/** For each decision: the status that it needs, and what the submitter is told. */
const decisions = {
  [PUBLISHED]: { from: UNDER_REVIEW, news: '已通过审核并发布' },
  [REJECTED]: { from: UNDER_REVIEW, news: '未通过审核' },
  [TAKEN_DOWN]: { from: PUBLISHED, news: undefined },
  [TAKEN_DOWN_BY_PLATFORM]: { from: PUBLISHED, news: '已被强制下架' },
}

export function decideOpportunity(api: Api, opportunity: Opportunity, status: keyof typeof decisions, reason = ''): void {
  const { from, news } = decisions[status]
  if (opportunity.status !== from) throw new Refusal('该交易机会的状态已变更，请刷新后重试')
  Object.assign(opportunity, { status, reason, updateTime: Date.now() })
  if (!news) return
  const { submitBy, createBy, nodeId, industryId, name } = opportunity
  const userId = holds(api, submitBy, nodeId, ToolCode.TRADING_OPPORTUNITY_MANAGE) ? submitBy : createBy
  const content = [`交易机会「${name}」${news}`, reason].filter(Boolean).join('：')
  sendNotice(api, { userId, industryId, templateType: 'XTXX', title: `交易机会${news}`, content })
}

/** The space's entity is named only while it is published, except to the space's own members. */
export function toTradingOpportunity(api: Api, opportunity: Opportunity, isForMember = false): TradingOpportunity {
  const { world } = api
  const { id, spaceId, industryId, createBy, entId, pictureUrls, labels } = opportunity
  const spaces = new Spaces(api)
  const creator = spaces.personIn(spaceId, createBy)
  const second = world.table('categories').get(opportunity.categoryId)!
  const first = world.table('categories').get(second.parentId)!
  const ownEntity = entityOfSpace(api, spaceId)
  const entity = ownEntity && (isForMember || ownEntity.status === EconomyStatus.PUBLISHED) ? toEconomyEntity(api, ownEntity) : null
  const warrants = opportunity.warrantIds.flatMap(warrantId => world.table('warrantDefinitions').get(warrantId) ?? [])
  return {
    id,
    inviteType: OPPORTUNITY_TYPE,
    inviteName: opportunity.name,
    inviteContent: opportunity.content,
    inviteStatus: opportunity.status,
    auditResult: opportunity.reason,
    categoryOneId: first.id,
    categoryOneName: first.title,
    categoryTwoId: second.id,
    categoryTwoName: second.title,
    pictureUrls,
    coverUrl: pictureUrls[0]!,
    attachmentUrls: opportunity.attachments,
    labels,
    credentials: warrants.map(warrant => ({ id: warrant.id, credentialId: warrant.id, credentialName: warrant.credentialName })),
    spaceId,
    spaceName: world.table('spaces').get(spaceId)!.name,
    opeId: opportunity.nodeId,
    industryId,
    createBy,
    createUserName: creator.nickName,
    inviteHeadImg: creator.headImageUrl,
    entId,
    entName: enterpriseNameOf(api, entId),
    submitUserName: spaces.personIn(spaceId, opportunity.submitBy).nickName,
    updateTime: formatTime(opportunity.updateTime),
    showNum: opportunity.viewerIds.length,
    provinceName: entity?.provinceName ?? '',
    economicId: entity?.id ?? null,
    economicName: entity?.name ?? '',
    economicInfo: entity,
  }
}
