import { call, type Id } from '@/common/call'
import type { Region } from './region'

export interface AuthReply { result: boolean, errorReason?: string }

export const personAuth = call.postOnce<{ realName: string, idCardNo: string, phoneNo: string }, AuthReply>('/user/app/personAuth')

/** `authType`: what the submitting user is to the enterprise. */
export const Relation = { LEGAL_PERSON: 1, AUTHORISED_PERSON: 2 } as const
export type Relation = typeof Relation[keyof typeof Relation]

export const EntType = { GOVERNMENT: 1, STATE_OWNED: 2, PRIVATE: 3, SELF_EMPLOYED: 5, OTHER: 6, PUBLIC_INSTITUTION: 7 } as const
export type EntType = typeof EntType[keyof typeof EntType]

/** In the order of the picker. */
export const entTypes: { value: EntType, label: string }[] = [
  { value: EntType.GOVERNMENT, label: '政府机构（机关）' },
  { value: EntType.PRIVATE, label: '私营企业' },
  { value: EntType.SELF_EMPLOYED, label: '个体工商户' },
  { value: EntType.STATE_OWNED, label: '国营企业' },
  { value: EntType.PUBLIC_INSTITUTION, label: '事业单位' },
  { value: EntType.OTHER, label: '其他组织' },
]
export const entTypeName = (entType: unknown): string => entTypes.find(({ value }) => value === entType)?.label ?? ''

/** Only these two types name their legal person's certificate. */
export const needsCertificate = (entType: unknown): boolean => entType === EntType.PRIVATE || entType === EntType.SELF_EMPLOYED

export const ID_CARD = '00'
export const certTypeNames: Record<string, string> = {
  [ID_CARD]: '身份证',
  '01': '护照',
  '06': '外国护照',
  11: '港澳台同胞通行证',
  13: '外国人居留证',
  14: '台胞证',
  15: '港澳居民证',
}

export const ReviewStatus = { NOT_SUBMITTED: 0, UNDER_REVIEW: 1, PASSED: 2, REJECTED: 3 } as const
export type ReviewStatus = typeof ReviewStatus[keyof typeof ReviewStatus]

export interface EnterpriseAuth extends Region {
  spaceId: Id
  did: string
  entType: EntType | ''
  authType: Relation | ''
  entName: string
  /** The unified social credit code. */
  licenceNo: string
  licenceFileUrl: string
  licenceAddress: string
  /** The region's three names in one text. */
  provincialAndUrbanAreas?: string
  certType: string
  certTypeName?: string
  /** These three are answered to the space's governors only. */
  legalRealName: string
  legalCertNo: string
  authFileUrl: string
  authFileName: string
  status: ReviewStatus
  refuseReason: string
  createUserId?: number
  /** What a governor has handed in to replace a passed record, which stays in force until then. It is answered to governors only. */
  correction?: Omit<EnterpriseAuth, 'spaceId' | 'did'>
  licenceNoDesensitize?: string
  legalRealNameDesensitize?: string
  legalCertNoDesensitize?: string
}

export const findEnterpriseAuth = call.get<{ spaceId: Id }, EnterpriseAuth | null>('/user/enterprise/findBySpaceId')
export const submitEnterpriseAuth = call.postNew<EnterpriseAuth, AuthReply>('/user/enterprise/toAuth')
export const updateEnterpriseAuth = call.postNew<EnterpriseAuth, AuthReply>('/user/enterprise/update')
