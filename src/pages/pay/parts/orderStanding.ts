import { PayType } from '@/api/merchantBusiness'
import { ApprovalStatus, PayStatus, type ContractPayOrder } from '@/api/payOrder'

/** Only the attempts of the two wallets lapse soon enough to count down. */
export const waitsForWallet = ({ payStatus, payMethod }: ContractPayOrder): boolean =>
  payStatus === PayStatus.RUNNING && (payMethod === PayType.WECHAT || payMethod === PayType.ALIPAY)

export const waitsForEBank = ({ payStatus, payMethod }: ContractPayOrder): boolean => payStatus === PayStatus.RUNNING && payMethod === PayType.E_BANK

export const hasApprovalRecords = ({ approvalNo, approvalStatus }: ContractPayOrder): boolean =>
  !!approvalNo && approvalStatus >= ApprovalStatus.RUNNING && approvalStatus <= ApprovalStatus.REJECTED
