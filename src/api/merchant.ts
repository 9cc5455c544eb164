import { call, type Id } from '@/common/call'
import type { deriveDetails, MerchantDetails } from './merchantRules'

export const SubmitStatus = { DRAFT: 0, SUBMITTED: 1 } as const
export type SubmitStatus = typeof SubmitStatus[keyof typeof SubmitStatus]

/** The payment provider's review of a merchant, of a change or of a receiving business. */
export const AuditStatus = { UNDER_REVIEW: 'P', PASSED: 'Y', REJECTED: 'N', FAILED: 'F', SIGNING_REFUSED: 'C' } as const
export type AuditStatus = typeof AuditStatus[keyof typeof AuditStatus]

/** It has not passed, and can be corrected and submitted again. */
export const isTurnedDown = (status?: string): boolean =>
  status === AuditStatus.REJECTED || status === AuditStatus.FAILED || status === AuditStatus.SIGNING_REFUSED

export const SignatoryType = { LEGAL: 'LEGAL', CONTACT: 'CONTACT' } as const
export type SignatoryType = typeof SignatoryType[keyof typeof SignatoryType]

/** Who signs the provider's electronic agreement, by an SMS to `mobileNo`. */
export interface MerchantSignatory { type: SignatoryType, name: string, certNo: string, mobileNo: string }
export interface MaskedSignatory { type: SignatoryType, realNameDesensitize: string, legalCertNoDesensitize: string, phoneNoDesensitize: string }

/** One enterprise's account with the payment provider, for one industry that it serves. */
export interface MerchantApplication extends MerchantDetails, Partial<ReturnType<typeof deriveDetails>> {
  /** Missing until the application is first saved. */
  id?: Id
  /** The merchant's id at the provider, once the provider knows it. */
  huifuId?: string
  submitStatus?: SubmitStatus
  auditStatus?: AuditStatus | ''
  /** May hold markup. */
  auditErrorMsg?: string
  spaceId: Id
  spaceName: string
  entId: Id
  entName: string
  entType: number | string
  entTypeName: string
  industryId: Id
  industryName: string
}

export interface Merchant extends MerchantApplication { id: Id, legalNameDesensitize: string, legalCertNoDesensitize: string }
export type MerchantSummary = Pick<Merchant, 'id' | 'shortName' | 'industryId' | 'industryName' | 'submitStatus' | 'auditStatus'>

export interface MerchantChangeSummary extends Pick<Merchant, 'id' | 'auditStatus' | 'auditErrorMsg'> { createTime: string }

/** The merchant as a change would leave it. The id and the state are the change's own. */
export interface MerchantChangeRecord extends Merchant, MerchantChangeSummary {
  /** The JSON text of the numbers of the changed blocks: '["2","5"]'. */
  changeModuleNo?: string
  signUserInfo?: MaskedSignatory
}

export interface ServedIndustry {
  id: Id
  name: string
  shortIntr?: string
  /** 1 when the enterprise has submitted an application for it. */
  isApply?: number
}

export const isAppliedFor = ({ isApply }: ServedIndustry): boolean => isApply === 1

export type MerchantOrderResult =
  | { success: true, id: Id }
  /** With `licenceNo`, another enterprise has opened a merchant under that credit code. */
  | { success: false, errorMsg: string, licenceNo?: string, contactName?: string, contactMobile?: string }

export const getMerchants = call.get<{ entId: Id }, MerchantSummary[]>('/pay/huifu/merchant/findList')
export const getServedIndustries = call.get<{ entId: Id }, ServedIndustry[]>('/pay/huifu/merchant/findIndustryList')
export const getMerchant = call.get<{ id: Id }, Merchant>('/pay/huifu/merchant/findInfoById')

/** The form of a new application makes the `requestId`, by which it finds its draft again even when the answer is lost and the text has changed. */
export const saveMerchantDraft = call.post<MerchantApplication & { requestId: string }, Id>('/pay/huifu/merchant/order/draft?requestId=:requestId')
export const createMerchant = call.postOnce<MerchantApplication, MerchantOrderResult>('/pay/huifu/merchant/order/create')
/** A merchant that the provider knows needs `signUserInfo`. */
export const updateMerchant = call.postOnce<MerchantApplication & { signUserInfo?: MerchantSignatory }, MerchantOrderResult>('/pay/huifu/merchant/order/update')

/** Takes the merchant's id. */
export const getMerchantChanges = call.get<{ id: Id }, MerchantChangeSummary[]>('/pay/huifu/merchant/findMerchantInfoChangeList/:id')
export const getMerchantChange = call.get<{ id: Id }, MerchantChangeRecord>('/pay/huifu/merchant/findChangeMerchantInfo/:id')
