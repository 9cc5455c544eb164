import { LeadStatus, type LeadContent, type ProjectLead } from '@/api/lead'
import { maskName, maskNumber } from '@/common/mask'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { pictureOf, signingName } from '../users/users.ts'
import { voidApplications, withdrawApplications } from './applications.ts'
import type { Lead } from './records.ts'

type Draft = LeadContent & { industryId: number }

export const isPublished = (lead?: Lead): boolean => lead?.projectStatus === LeadStatus.PUBLISHED

/** The lead that was changed last comes first. */
export function findLeadsWhere({ world }: Api, test: (lead: Lead) => boolean): Lead[] {
  return world.table('projectLeads').filter(test).sort((a, b) => b.updateTime.localeCompare(a.updateTime) || b.id - a.id)
}

/** A lead as the given user may read it. */
export function toProjectLead({ world }: Api, { contactName, contactPhone, ...lead }: Lead, readerId: number): ProjectLead {
  const publisher = world.table('users').get(lead.createBy)!
  return {
    ...lead,
    ...lead.createBy === readerId && { contactName, contactPhone },
    contactNameDesensitize: contactName && maskName(contactName),
    contactPhoneDesensitize: contactPhone && maskNumber(contactPhone),
    createUserName: signingName(publisher),
    createUserHeaderImg: pictureOf(publisher),
  }
}

export function submitLead({ world }: Api, createBy: number, draft: Draft): Lead {
  const now = formatTime(Date.now())
  return world.table('projectLeads').add({ ...draft, createBy, projectStatus: LeadStatus.UNDER_REVIEW, auditResult: '', createTime: now, updateTime: now })
}

/** Whatever was changed is reviewed again. */
export function resubmitLead(api: Api, lead: Lead, draft: Draft): void {
  if (lead.spaceId) throw new Refusal('项目已移交，不能再修改或发布')
  voidApplications(api, lead)
  Object.assign(lead, draft, { projectStatus: LeadStatus.UNDER_REVIEW, auditResult: '', updateTime: formatTime(Date.now()) })
}

/** The operator's verdict: a lead is published unless a reason for rejecting it is given. */
export function reviewLead(api: Api, lead: Lead, rejection?: string): void {
  const isPassed = rejection === undefined
  lead.projectStatus = isPassed ? LeadStatus.PUBLISHED : LeadStatus.REJECTED
  lead.auditResult = rejection ?? ''
  lead.auditTime = formatTime(Date.now())
  sendNotice(api, {
    userId: lead.createBy,
    industryId: lead.industryId,
    templateType: 'XTXX',
    title: isPassed ? '项目审核通过' : '项目审核未通过',
    content: isPassed ? `您的项目「${lead.projectName}」已发布` : `您的项目「${lead.projectName}」未通过审核。${rejection}`,
  })
}

export function withdrawLead(api: Api, lead: Lead): void {
  if (!isPublished(lead)) throw new Refusal('只有已发布的项目才能下架')
  voidApplications(api, lead)
  lead.projectStatus = LeadStatus.OFFLINE
}

/** Nobody could answer the applicants of a cancelled account. A lead that is still under review would be published with the same fault. */
export function followCancellations(api: Api): void {
  api.events.on('accountCancelled', ({ userId }) => {
    for (const lead of findLeadsWhere(api, ({ createBy }) => createBy === userId)) {
      voidApplications(api, lead)
      lead.projectStatus = LeadStatus.OFFLINE
    }
    withdrawApplications(api, userId)
  })
}

export function leadReviewStandIn(api: Api): void {
  api.standIns.add('项目线索审核', () => findLeadsWhere(api, lead => lead.projectStatus === LeadStatus.UNDER_REVIEW).map(lead => ({
    id: lead.id,
    title: lead.projectName,
    lines: [`${lead.provinceName}${lead.cityName}${lead.areaName}${lead.hamletAddress}，${lead.cooperationNeeds}`, lead.hamletBusinessDesc],
    pictures: lead.hamletAreaFileUrls.map(({ coverUrl, fileUrl }) => coverUrl ?? fileUrl).filter(Boolean),
    buttons: [
      { label: '通过', press: () => reviewLead(api, lead) },
      { label: '驳回', fields: { reason: { label: '驳回原因', value: '项目介绍过于简单，请补充合作内容。' } }, press: ({ reason = '' }) => reviewLead(api, lead, reason.trim()) },
    ],
  })))
}
