import { call, type Id } from '@/common/call'
import type { AuditStatus, MaskedSignatory, MerchantSignatory } from './merchant'
import type { SupplementFile } from './payConfig'

/** The receiving businesses of a merchant. All but the split account are also the ways to pay it. */
export const PayType = { E_BANK: 'ONLINE_PAY', LARGE: 'LARGE_PAY', WECHAT: 'T_JSAPI', ALIPAY: 'A_NATIVE', SPLIT: 'ACC_SPLIT' } as const
export type PayType = typeof PayType[keyof typeof PayType]
export type PayMethod = Exclude<PayType, typeof PayType.SPLIT>

export interface BusinessSummary {
  /** Missing until the business is applied for. */
  id?: Id
  payType: PayType
  auditStatus?: AuditStatus
}

export interface OnlinePayInfo {
  merBusType: string
  merBusName: string
  /** In percent of each payment through personal e-bank. */
  settleServiceRate: string
  /** In yuan for each payment through enterprise e-bank. */
  settleServiceFee: string
  onlineBusiType: string
  onlineBusiName: string
  mccfile: SupplementFile[]
}

export interface WxPayInfo {
  shortName: string
  /** Only a sole proprietor has a category. */
  mcc: string
  mccName: string
  entType?: number | string
  /** The two levels above the category. Only the back end fills them. */
  oneName?: string
  twoName?: string
}

/** A business has the part of its own kind only. The split account has none. */
export interface BusinessDetails { onlinePayInfo?: OnlinePayInfo, wxPayInfo?: WxPayInfo, aliPayInfo?: { shortName: string } }

export interface MerchantBusiness extends BusinessSummary, BusinessDetails {
  id: Id
  merchantId: Id
  industryId: Id
  /** Why it was turned down. The reason may come in either field. */
  applyReason?: string
  refuseReason?: string
  signUserInfo?: MerchantSignatory & Partial<MaskedSignatory>
}

/** The forms send their records whole. The back end reads only what the applicant chooses, and adds the names and the fees itself. */
export interface BusinessOrder {
  /** That of a business that was turned down. Empty or missing for a new one. */
  id?: Id
  payType: PayType
  merchantId: Id
  industryId: Id
  onlinePayInfo?: Pick<OnlinePayInfo, 'merBusType' | 'onlineBusiType'> & { mccfile: Omit<SupplementFile, 'fileName'>[] }
  wxPayInfo?: Pick<WxPayInfo, 'shortName' | 'mcc'>
  aliPayInfo?: BusinessDetails['aliPayInfo']
  signUserInfo: MerchantSignatory
  optUserId?: Id
}

export const orderBusiness = call.postOnce<BusinessOrder, Id>('/pay/huifu/merchant/business/order/create')
export const getBusiness = call.get<{ id: Id }, MerchantBusiness>('/pay/huifu/merchant/business/getInfo/:id')
export const getBusinesses = call.post<{ merchantId: Id, industryId?: Id }, BusinessSummary[]>('/pay/huifu/merchant/business/list')

/** Whether the enterprise can be paid in that industry. */
export const checkIsOpenBuss = call.get<{ entId: Id, industryId: Id }, boolean>('/pay/huifu/merchant/business/checkIsOpenBuss/:entId/:industryId')
