import { PayType } from '@/api/merchantBusiness'
import { ApprovalStatus, PayStatus, type ContractPayOrder } from '@/api/payOrder'
import { timeUntil } from '@/common/date'

/** Only the attempts of the two wallets lapse soon enough to count down. */
export const waitsForWallet = ({ payStatus, payMethod }: ContractPayOrder): boolean =>
  payStatus === PayStatus.RUNNING && (payMethod === PayType.WECHAT || payMethod === PayType.ALIPAY)

/** The milliseconds in which a running payment must be finished. A deadline without a time lasts to the end of its day. */
export function timeLeftToPay({ payExpireTime = '' }: ContractPayOrder, now: number): number {
  return timeUntil(payExpireTime.length === 10 ? `${payExpireTime} 23:59:59` : payExpireTime, now)
}

export const waitsForEBank = ({ payStatus, payMethod }: ContractPayOrder): boolean => payStatus === PayStatus.RUNNING && payMethod === PayType.E_BANK

export const hasApprovalRecords = ({ approvalNo, approvalStatus }: ContractPayOrder): boolean =>
  !!approvalNo && approvalStatus >= ApprovalStatus.RUNNING && approvalStatus <= ApprovalStatus.REJECTED
