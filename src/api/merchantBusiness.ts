import { call, type Id } from '@/common/call'
import type { AuditStatus } from './merchant'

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

export const getBusinesses = call.post<{ merchantId: Id, industryId?: Id }, BusinessSummary[]>('/pay/huifu/merchant/business/list')

/** Whether the enterprise can be paid in that industry. */
export const checkIsOpenBuss = call.get<{ entId: Id, industryId: Id }, boolean>('/pay/huifu/merchant/business/checkIsOpenBuss/:entId/:industryId')
