import { call, type Id } from '@/common/call'
import type { PayMethod } from './merchantBusiness'
import type { PayStatus } from './payOrder'

export interface PaymentInfo {
  transAmt: string
  /** The order's `payOrderNo`. */
  orderId: string
  payeeUserName: string
  payeeUser: Id
  industryId?: Id
  goodsDesc: string
  orderType: string
  expireTime: string
  payMethods?: PayMethod[]
}

/** They carry no amount: the back end takes it from the order. */
export interface PayParams extends Pick<PaymentInfo, 'industryId' | 'payeeUser' | 'goodsDesc' | 'orderId' | 'orderType' | 'expireTime'> {
  source: 'APP'
  payerUser?: Id
  payScene: string
  payerType: number
  transType: PayMethod
  notifyUrl: string
}

export interface PaymentAttempt { seqId: string, payStatus: PayStatus, transType: PayMethod, payErrorMsg?: string, paySuccessTime?: string }

export const getPaymentInfo = call.post<{ id: Id }, PaymentInfo | null>('/zanth-contract/app/contract/pay_order/getPaymentInfo')
/** `info` is the address at which the provider takes the money. */
export const startPayment = call.post<PayParams, { info: string }>('/zanth-contract/app/contract/pay_order/payment')
export const getPaymentAttempts = call.get<{ payOrderNo: string }, PaymentAttempt[]>('/pay/huifu/pay/findPayOrderByOrderNo/:payOrderNo')
