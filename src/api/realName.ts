/** WeChat and Alipay verify a merchant's identity themselves, once its receiving business has passed the provider's review. */
import { call, type Id } from '@/common/call'
import type { AlipayValues, WechatValues } from './realNameRules'

export const RealNameState = {
  NOT_APPLIED: 'APPLYMENT_STATE_NOAPPLY',
  UNDER_REVIEW: 'APPLYMENT_STATE_WAITTING_FOR_AUDIT',
  REJECTED: 'APPLYMENT_STATE_REJECTED',
  CONFIRM_CONTACT: 'APPLYMENT_STATE_WAITTING_FOR_CONFIRM_CONTACT',
  /** Only Alipay has this step. */
  VERIFY_SUB_MERCHANT: 'APPLYMENT_STATE_WAITTING_FOR_VERIFY_SUBMCHID',
  VERIFY_ACCOUNT: 'APPLYMENT_STATE_WAITTING_FOR_CONFIRM_LEGALPERSON',
  PASSED: 'APPLYMENT_STATE_PASSED',
  FROZEN: 'APPLYMENT_STATE_FREEZED',
  CANCELLED: 'APPLYMENT_STATE_CANCELED',
} as const
export type RealNameState = typeof RealNameState[keyof typeof RealNameState]

export const canSubmitAgain = (state?: RealNameState): boolean => state === RealNameState.REJECTED || state === RealNameState.CANCELLED

export interface RealNameApplyment {
  id: Id
  auditStatus: RealNameState
  /** Why it was rejected, frozen or cancelled. */
  applyReason?: string
  entTypeName: string
  contactNameDesensitize?: string
  /** What the contact scans: an address to draw as a code, a data URL, or a PNG in bare Base64. */
  qrCode?: string
}

export interface WechatRealName extends RealNameApplyment, WechatValues {
  /** 1 once the merchant has authorised the provider, which is the last step after passing. */
  authorizeStat: 0 | 1
  /** The sub-merchant numbers. */
  smid?: string[]
  shortName: string
  mobileDesensitize?: string
  idCardNumberDesensitize?: string
}

/** Its dates are "YYYYMMDD". */
export interface AlipayRealName extends RealNameApplyment, AlipayValues {
  /** The sub-merchant number comes under either of these two names. */
  smid?: string
  subMchId?: string
  /** The address of the code's picture, in place of `qrCode`. */
  qrCodeUrl?: string
}

/** With `id`, the stored application is submitted again. */
interface Submission { id?: Id, businessId: Id }

/** Both answer null until the business has an application. */
export const getWechatRealName = call.get<{ businessId: Id }, WechatRealName | null>('/pay/huifu/merchant/business/wxRealNameInfo/:businessId')
export const getAlipayRealName = call.get<{ businessId: Id }, AlipayRealName | null>('/pay/huifu/merchant/business/aliRealNameInfo/:businessId')

export const submitWechatRealName = call.postOnce<Submission & WechatValues, void>('/pay/huifu/merchant/business/wxRealName')
export const submitAlipayRealName = call.postOnce<Submission & AlipayValues & { optUserId?: Id }, void>('/pay/huifu/merchant/business/aliRealName')
