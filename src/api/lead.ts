import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { Budget, ProjectFile } from './projectRules'
import type { Region } from './region'
import type { Capacity, SpaceContent } from './space'

export const LeadStatus = { UNDER_REVIEW: 0, PUBLISHED: 1, REJECTED: 2, OFFLINE: 3 } as const
export type LeadStatus = typeof LeadStatus[keyof typeof LeadStatus]

/** What the publisher has to do with the project. */
export const PublisherIdentity = { INFORMANT: 0, RESOURCE_HOLDER: 1 } as const
export type PublisherIdentity = typeof PublisherIdentity[keyof typeof PublisherIdentity]

export const publisherIdentities: { value: PublisherIdentity, label: string }[] = [
  { value: PublisherIdentity.INFORMANT, label: '信息提供者' },
  { value: PublisherIdentity.RESOURCE_HOLDER, label: '资源持有者' },
]

/** What the publisher writes. */
export interface LeadContent extends Region, Budget {
  projectName: string
  hamletAddress: string
  /** Pictures and at most one video. The first is the cover. */
  hamletAreaFileUrls: ProjectFile[]
  /** The project's highlights. */
  hamletBusinessDesc: string
  /** One of `cooperationModes`, and its label. */
  cooperationNeedsType: number
  cooperationNeeds: string
  createUserIdentity: PublisherIdentity
  /** The attachments. */
  hamletDevelopFileUrls: ProjectFile[]
}

/** The questionnaire that older leads were written in. The form leaves these fields as they are. */
export interface VillageDetails {
  /** Only the publisher gets the contact in the clear. */
  contactName?: string
  contactPhone?: string
  contactNameDesensitize?: string
  contactPhoneDesensitize?: string
  hamletName?: string
  hamletAreaDesc?: string
  /** 1 yes, 0 no. */
  hasBusiness?: number
  hamletDevelopDesc?: string
  cooperationNeedsFileUrls?: ProjectFile[]
}

/** A project that someone has published to find its leader. */
export interface ProjectLead extends LeadContent, VillageDetails {
  id: number
  industryId: number
  projectStatus: LeadStatus
  /** Why the review has rejected it. */
  auditResult: string
  auditTime?: string
  createBy: number
  createUserName: string
  createUserHeaderImg: string
  createTime: string
  updateTime: string
  /** The project space to which it was handed over. */
  spaceId?: number
}

export interface LeadDetail extends ProjectLead { phoneNo: string, authStatus: number, vitalityScore: number }

export interface LeadFilter {
  industryId: Id
  projectStatus?: LeadStatus | null
  createBy?: Id
  provinceCode?: string | null
  cityCode?: string | null
  areaCode?: string | null
  cooperationNeedsType?: number | null
  /** The limits within which the fixed amount, or the lower bound of a range, lies. */
  budget?: Id | null
  budgetMax?: Id | null
  createUserIdentity?: PublisherIdentity | null
}

/** Empty unless the lead is published or the user's own. */
export const getProjectLead = call.get<{ id: Id }, ProjectLead | null>('/zanth-core-biz/app/projectLead/get/:id')
/** Refused unless the lead is published or the user's own. */
export const getLeadDetail = call.get<{ id: Id }, LeadDetail>('/zanth-core-biz/app/projectLead/getOrThrow/:id')
export const findLeads = call.post<LeadFilter & Paging, Rows<ProjectLead>>('/zanth-core-biz/app/projectLead/pageList')

/** A new or changed lead is reviewed before it is published. */
export const insertLead = call.postNew<LeadContent & { industryId: Id }>('/zanth-core-biz/app/projectLead/insert')
export const updateLead = call.put<LeadContent & { id: Id, industryId: Id }>('/zanth-core-biz/app/projectLead/update')
export const takeLeadOffline = call.postOnce<{ id: Id, inviteStatus: typeof LeadStatus.OFFLINE }>('/zanth-core-biz/app/projectLead/offline')
export const deleteLead = call.deleteOnce<{ id: Id }>('/zanth-core-biz/app/projectLead/delete/:id')

interface Applicant { replyUserId: Id, projectId: Id, industryId: Id }

/** The user asks to lead the project, under one of his identities. */
export interface ProjectLeadApplication extends Applicant {
  replyEntId: Id
  replyEnterpriseId: Id
  replyIsInternal: Capacity
  replyEntName: string
  projectName: string
  applyReason: string
}

/** Refused, with the reason, if the user can't apply. */
export const checkLeadApplication = call.post<Applicant>('/zanth-core-biz/app/projectLead/checkApply')
/** True once the application waits for the publisher. */
export const applyForLead = call.postOnce<ProjectLeadApplication, boolean>('/zanth-core-biz/app/projectLead/apply')

/** An application to lead a project that the user has published. */
export interface LeadApplication { id: number, industryId: number, replyUserName: string, projectName: string }

export const LeadAnswer = { AGREE: 1, REFUSE: 2 } as const
export type LeadAnswer = typeof LeadAnswer[keyof typeof LeadAnswer]

/** On agreement the project gets its own space, which the applicant governs and the user joins with the given identity. */
export const answerLeadApplication = call.postOnce<
  { id: Id, status: LeadAnswer, entId?: Id, enterpriseId?: Id, inviteIsInternal?: Capacity },
  { spaceCreateResp?: SpaceContent }
>('/zanth-core-biz/app/projectLead/apply/auth')
