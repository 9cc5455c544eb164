import type { z } from 'zod'
import { MAX_ATTACHMENTS, MAX_WARRANTS, opportunityTextRule, opportunityTitleRule } from '@/api/businessRules'
import { AttachmentType, countOpportunityView, createOpportunity, findOpportunities, getOpportunity, getOpportunityProvinces } from '@/api/opportunity'
import { OpportunityStatus, takeDownOpportunity, updateOpportunity, type TradingOpportunity } from '@/api/opportunity'
import { ToolCode } from '@/api/tool'
import { MEGABYTE } from '@/common/files'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import { mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import { addOpportunity, decideOpportunity, opportunitiesWhere, publishedOpportunities, resubmitOpportunity, toTradingOpportunity } from './opportunities.ts'
import { readByRule, readLabels, readPictures } from './readers.ts'
import type { Offer, Opportunity } from './records.ts'

const readAttachment = read.object({ fileUrl: read.url, fileName: read.words(255), fileType: read.oneOf(AttachmentType), size: read.integer(0, 10 * MEGABYTE) })
const readWarrant = read.object({ credentialId: read.id }).transform(({ credentialId }) => ({ id: credentialId, credentialId, credentialName: '' }))

const readContent = {
  inviteName: readByRule(20, opportunityTitleRule),
  inviteContent: readByRule(500, opportunityTextRule),
  categoryTwoId: read.id,
  pictureUrls: readPictures,
  attachmentUrls: read.list(readAttachment, MAX_ATTACHMENTS),
  labels: readLabels,
  credentials: read.list(readWarrant, MAX_WARRANTS).min(1),
}

const toOffer = (content: z.output<z.ZodObject<typeof readContent>>): Offer => ({
  name: content.inviteName,
  content: content.inviteContent,
  categoryId: content.categoryTwoId,
  pictureUrls: content.pictureUrls,
  attachments: content.attachmentUrls,
  labels: content.labels,
  warrantIds: content.credentials.map(({ credentialId }) => credentialId),
})

const optionalId = read.optional(read.id)
const readFilter = {
  industryId: read.id,
  inviteStatus: read.list(read.oneOf(OpportunityStatus)),
  opeId: optionalId,
  createBy: optionalId,
  economicId: optionalId,
  categoryOneId: optionalId,
  categoryTwoId: optionalId,
  provinceCode: read.optional(read.text(6)),
}

export function opportunityCalls(api: Api): void {
  const spaces = new Spaces(api)
  const opportunities = api.world.table('opportunities')
  const mustManage = (user: User, nodeId: number) => mustHold(api, user, nodeId, ToolCode.TRADING_OPPORTUNITY_MANAGE)

  function getManaged(user: User, id: number): Opportunity {
    const opportunity = opportunities.get(id)
    if (!opportunity) throw new Refusal('交易机会不存在')
    mustManage(user, opportunity.nodeId)
    return opportunity
  }

  function ofWorkUnit(user: User, nodeId: number): TradingOpportunity[] {
    mustManage(user, nodeId)
    return opportunitiesWhere(api, row => row.nodeId === nodeId).map(row => toTradingOpportunity(api, row, true))
  }

  api.answer(findOpportunities, { ...readFilter, ...read.paging }, (user, filter) => {
    const visible = filter.opeId ? ofWorkUnit(user, filter.opeId) : publishedOpportunities(api, filter.industryId, filter.economicId)
    const found = visible
      .filter(row => filter.inviteStatus.includes(row.inviteStatus))
      .filter(row => (['createBy', 'categoryOneId', 'categoryTwoId'] as const).every(field => !filter[field] || row[field] === filter[field]))
      .filter(row => !filter.provinceCode || row.economicInfo?.provinceCode === filter.provinceCode)
    return pageOf(found, filter)
  })

  api.answer(getOpportunityProvinces, {}, () => {
    const entities = publishedOpportunities(api).flatMap(({ economicInfo }) => economicInfo ?? [])
    const names = new Map(entities.map(({ provinceCode, provinceName }) => [provinceCode, provinceName]))
    return [...names].sort().map(([code, name]) => ({ code, name }))
  })

  api.answer(getOpportunity, { id: read.id }, (user, { id }) => {
    const opportunity = opportunities.get(id)
    if (!opportunity) return null
    const isMember = !!spaces.homeOf(user.id, opportunity.spaceId)
    if (!isMember && opportunity.status !== OpportunityStatus.PUBLISHED) return null
    // Only the publishers' page reports its openings, so a visitor is counted here, once.
    if (!isMember && !opportunity.viewerIds.includes(user.id)) opportunity.viewerIds.push(user.id)
    return toTradingOpportunity(api, opportunity, isMember)
  })

  api.answer(countOpportunityView, { id: read.id }, (user, { id }) => {
    const opportunity = opportunities.get(id)
    if (opportunity && spaces.homeOf(user.id, opportunity.spaceId)) opportunity.viewerIds.push(user.id)
  })

  api.answer(createOpportunity, { opeId: read.id, ...readContent }, (user, { opeId, ...content }) => {
    mustManage(user, opeId)
    return addOpportunity(api, user.id, opeId, toOffer(content)).id
  })

  api.answer(updateOpportunity, { id: read.id, ...readContent }, (user, { id, ...content }) => {
    resubmitOpportunity(api, user.id, getManaged(user, id), toOffer(content))
  })

  api.answer(takeDownOpportunity, { id: read.id }, (user, { id }) => decideOpportunity(api, getManaged(user, id), OpportunityStatus.TAKEN_DOWN))
}
