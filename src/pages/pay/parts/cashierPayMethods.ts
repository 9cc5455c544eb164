import type { PaymentInfo, PayParams } from '@/api/cashier'
import { PayType, type PayMethod } from '@/api/merchantBusiness'

export interface CashierMethod {
  id: PayMethod
  value: 'wechat' | 'alipay' | 'netbank' | 'bank_transfer'
  payScene: string
  title: string
  icon: string
  note?: string
  description?: string
}

export const cashierPayMethods: CashierMethod[] = [
  { id: PayType.WECHAT, value: 'wechat', payScene: '05', title: '微信支付', icon: 'ph-wechat-logo-fill text-success' },
  { id: PayType.ALIPAY, value: 'alipay', payScene: '01', title: '支付宝支付', icon: 'ph-wallet-fill text-brand' },
  {
    id: PayType.E_BANK,
    value: 'netbank',
    payScene: '0',
    title: '网银支付',
    icon: 'ph-credit-card-fill text-danger',
    note: '（个人或企业网银）',
    description: '网银仅支持PC端开通，请复制支付链接到电脑端进行支付',
  },
  {
    id: PayType.LARGE,
    value: 'bank_transfer',
    payScene: '',
    title: '银行大额转账',
    icon: 'ph-bank-fill text-warning',
    description: '银行大额转账需将款项至付款提供的账户',
  },
]

export const toPayParams = (info: PaymentInfo, { id, payScene }: CashierMethod, payerUser?: string): PayParams => ({
  source: 'APP',
  payerUser,
  industryId: info.industryId,
  payeeUser: info.payeeUser,
  payScene,
  payerType: 1,
  goodsDesc: info.goodsDesc,
  orderId: info.orderId,
  transType: id,
  orderType: info.orderType,
  expireTime: info.expireTime,
  notifyUrl: 'CONTRACT_PAY_ORDER_PAY_STATUS_UPDATE_TOPIC_server',
})

/**
 * The mini program reads the parameters as bare JSON. They hold the other enterprise's text, so the signs that structure a query
 * are written as JSON escapes. The path holds the login token: never log or store it.
 */
export function toLaunchPath(accessToken: string, payParams: PayParams): string {
  const json = JSON.stringify(payParams).replace(/[&#%?=+]/g, sign => `\\u00${sign.charCodeAt(0).toString(16)}`)
  return `pages/index/index?token=${encodeURIComponent(accessToken)}&&payParams=${json}`
}
