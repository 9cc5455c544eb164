import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { Bit } from './circle'
import type { CirclePerson, ReviewDecision, ReviewState } from './circleMember'
import type { Seen } from './submission'

/** A warrant that an industry defines. Circles grant it, and trading opportunities may require it. */
export interface WarrantDefinition { id: number, credentialName: string, credentialDesc: string, industryId: number }
export interface DefinitionForm { credentialName: string, credentialDesc: string, industryId?: Id | null }

type DefinitionQuery = Paging & { industryId?: Id | null }
export const findWarrantDefinitions = call.post<DefinitionQuery, Rows<WarrantDefinition>>('/zanth-core-biz/app/credential-definition/pageList')
/** One page too, but without the total. */
export const listWarrantDefinitions = call.post<DefinitionQuery, WarrantDefinition[] | null>('/zanth-core-biz/app/credential-definition/list')
export const getWarrantDefinition = call.get<{ id: Id }, WarrantDefinition | null>('/zanth-core-biz/app/credential-definition/get/:id')
export const createWarrantDefinition = call.postNew<DefinitionForm, Id>('/zanth-core-biz/app/credential-definition/create')
export const updateWarrantDefinition = call.put<DefinitionForm & { id: Id }>('/zanth-core-biz/app/credential-definition/modify')

export const ValidityType = { YEARS: 0, DAYS: 1, UNLIMITED: 2 } as const
export type ValidityType = typeof ValidityType[keyof typeof ValidityType]

/** What an applicant must submit. */
export interface MaterialTerms {
  needMaterials: Bit
  materialRequirements: string
  /** The statement is required. */
  needInstructions: Bit
  /** Files may be attached. */
  haveFiles: Bit
  /** At least one file is required. */
  needFiles: Bit
}

/** How a member obtains one warrant of one circle. */
export interface WarrantRule extends MaterialTerms {
  /** A rule that was never saved may come without one. */
  id?: number
  circleId: number
  credentialDefinitionId: number
  credentialName: string
  credentialDesc: string
  validityType: ValidityType
  /** The number of years or of days, by `validityType`. */
  validityDays: number | string
}

export const getWarrantRules = call.post<Paging & { circleId: Id }, Required<WarrantRule>[] | null>('/zanth-core-biz/app/circle-credential-relation/list')
export const getWarrantRule = call.get<{ id: Id }, WarrantRule>('/zanth-core-biz/app/circle-credential-relation/get/:id')
export const createWarrantRule = call.postOnce<WarrantRule, Id>('/zanth-core-biz/app/circle-credential-relation/create')
export const updateWarrantRule = call.put<WarrantRule>('/zanth-core-biz/app/circle-credential-relation/modify')

/** How far a member has come on the way to a warrant. */
export const ApplyStatus = { TRAINING: 0, MATERIALS_DUE: 1, UNDER_REVIEW: 2, ISSUED: 3 } as const
export type ApplyStatus = typeof ApplyStatus[keyof typeof ApplyStatus]

export interface WarrantProgress { id: number, credentialName: string, applyStatus?: ApplyStatus, needMaterials?: Bit }
export const getWarrantProgress = call.post<{ circleId: Id }, WarrantProgress[] | null>('/zanth-core-biz/app/circle-member-credential/listForTraining')

export const applicationLimits = { reason: 500, files: 5, remark: 20 } as const

/** A member's application for a warrant. It has no `reviewState` until it is submitted. */
export interface MemberWarrant extends CirclePerson, MaterialTerms {
  id: number
  credentialDefinitionId: number
  credentialName: string
  phoneNo: string
  applyReason?: string
  materialsList?: string[]
  applyTime?: string
  reviewState?: ReviewState
  reviewRemark?: string
  expireTime?: string
}

/** The two lists of applications. Approved and rejected ones are listed together. */
export const ReviewFilter = { PENDING: 0, REVIEWED: 1 } as const
export type ReviewFilter = typeof ReviewFilter[keyof typeof ReviewFilter]

export const getMemberWarrant = call.get<{ id: Id }, MemberWarrant | null>('/zanth-core-biz/app/circle-member-credential/get/:id')
export const submitMaterials = call.putOnce<{ id: Id, circleId: Id, credentialDefinitionId: Id, applyReason: string, materialsList: string[] }>(
  '/zanth-core-biz/app/circle-member-credential/submitMaterials',
)
export const getWarrantApplications = call.post<{ circleId: Id, reviewState: ReviewFilter }, MemberWarrant[] | null>(
  '/zanth-core-biz/app/circle-member-credential/listForApply',
)
export const reviewMaterials = call.putOnce<Seen & { id: Id, circleId: Id, reviewState: ReviewDecision, reviewRemark: string }>(
  '/zanth-core-biz/app/circle-member-credential/reviewMaterials',
)

/** The data of the notice about a new application. */
export interface ApplicationNotice { circleMemberCredentialId: Id, circleId: Id }
/** Whether the application of a notice still waits for the user's review. If not, `msg` says why. */
export const checkReviewNotice = call.post<ApplicationNotice, { pass: Bit, msg: string }>('/zanth-core-biz/app/circle-member-credential/checkReviewMsg')

export const WarrantStatus = { VALID: 0, LAPSED: 1 } as const

/** A warrant that the user holds or once held. */
export interface HeldWarrant {
  id: number
  credentialDefinitionId: number
  credentialName: string
  credentialDesc: string
  credentialStatus: typeof WarrantStatus[keyof typeof WarrantStatus]
  expiringSoon: Bit
  obtainTime: string
  expireTime?: string
}
export interface IndustryWarrantGroup { circleId: number, circleName: string, credentialList: HeldWarrant[] }
export const getOwnWarrants = call.post<{ industryId?: Id }, IndustryWarrantGroup[] | null>('/zanth-core-biz/app/circle-member-credential/listForMeInIndustry')
