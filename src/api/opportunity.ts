import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { Attachment } from '@/common/files'
import type { EconomyEntity } from './economy'
import type { RegionEntry } from './region'
import type { WarrantDefinition } from './warrant'

/** The field `inviteStatus` of a trading opportunity. */
export const OpportunityStatus = { UNDER_REVIEW: 0, PUBLISHED: 1, REJECTED: 2, TAKEN_DOWN: 3, TAKEN_DOWN_BY_PLATFORM: 4 } as const
export type OpportunityStatus = typeof OpportunityStatus[keyof typeof OpportunityStatus]

/** The `inviteType` of every trading opportunity. */
export const OPPORTUNITY_TYPE = 1

export const AttachmentType = { PICTURE: 1, DOCUMENT: 2 } as const
export type AttachmentType = typeof AttachmentType[keyof typeof AttachmentType]

export interface OpportunityAttachment extends Attachment { fileType: AttachmentType, size: number }

/** A warrant that an opportunity asks for. Both ids are that of the warrant's definition. */
export interface RequiredWarrant { id: number, credentialId: number, credentialName: string }

/** The two levels of the classification. The form holds empty texts until they are chosen. */
export interface Classification { categoryOneId: Id, categoryOneName: string, categoryTwoId: Id, categoryTwoName: string }

/** What the publisher writes. */
export interface OpportunityContent extends Classification {
  inviteName: string
  inviteContent: string
  /** The first is the cover. */
  pictureUrls: string[]
  attachmentUrls: OpportunityAttachment[]
  labels: string[]
  /** Whoever holds any one of them may talk with the space. */
  credentials: RequiredWarrant[]
}

/** A business offer that a project space publishes in its industry. */
export interface TradingOpportunity extends OpportunityContent {
  id: number
  inviteType: number
  inviteStatus: OpportunityStatus
  /** Why the platform rejected it or took it down. */
  auditResult: string
  spaceId: number
  spaceName: string
  opeId: number
  industryId: number
  /** The creator, with the enterprise for which he works in the space. */
  createBy: number
  createUserName: string
  inviteHeadImg: string
  entId: number
  entName: string
  submitUserName: string
  updateTime: string
  coverUrl: string
  showNum: number
  provinceName: string
  /** The space's economy entity, if it has one that the reader may see. */
  economicId: number | null
  economicName: string
  economicInfo: EconomyEntity | null
}

/** The back end takes the user from the token, and the space and the enterprise from the work unit `opeId`. */
export interface OpportunityDraft extends OpportunityContent {
  inviteType: number
  opeId: Id
  opeType: number
  spaceId: Id
  spaceName?: string
  industryId?: Id | null
  entId: Id | null
  entName: string
  economicId: Id
  signUserId?: Id
  inviteHeadImg?: string
}

export interface OpportunityFilter {
  inviteType: number
  inviteStatus: OpportunityStatus[]
  industryId: Id
  /** With a work unit, its own opportunities in any state are listed for those who hold the tool there. Without one, only published ones. */
  opeId?: Id
  spaceId?: Id
  createBy?: Id
  economicId?: Id
  provinceCode?: string
  categoryOneId?: Id
  categoryTwoId?: Id
}

export const findOpportunities = call.post<OpportunityFilter & Paging, Rows<TradingOpportunity>>('/zanth-core-biz/app/invite/new/findInviterPageList')
/** The provinces in which something is published. */
export const getOpportunityProvinces = call.get<void, RegionEntry[]>('/zanth-core-biz/app/invite/new/getProvince')
/** Empty unless the opportunity is published or belongs to one of the user's spaces. */
export const getOpportunity = call.get<{ id: Id }, TradingOpportunity | null>('/zanth-core-biz/app/invite/new/get/:id')
export const countOpportunityView = call.put<{ id: Id }>('/zanth-core-biz/app/invite/new/addShowNum/:id')

export interface WarrantCheckResult {
  /** 0 when the user holds none of the warrants. */
  haveCredential: 0 | 1
  /** Those that the user doesn't hold. */
  credentialList: WarrantDefinition[]
}
export const checkRequiredWarrants = call.post<{ industryId: Id, credentialIds: Id[] }, WarrantCheckResult>(
  '/zanth-core-biz/app/circle-member-credential/checkHaveCredential',
)

/** Both put the opportunity under review. Creating answers with its id. */
export const createOpportunity = call.postNew<OpportunityDraft, number>('/zanth-core-biz/app/invite/new/create')
export const updateOpportunity = call.post<OpportunityDraft & { id: Id }>('/zanth-core-biz/app/invite/new/update')
export const takeDownOpportunity = call.postOnce<{ id: Id, inviteStatus: typeof OpportunityStatus.TAKEN_DOWN, auditResult?: string }>(
  '/zanth-core-biz/app/invite/new/offline',
)
