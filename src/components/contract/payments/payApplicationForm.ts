import { orderTitlePattern, type PayApplication } from '@/api/contractPayment'
import type { ContractPayOrder } from '@/api/payOrder'
import type { Id } from '@/common/call'
import { money } from '@/common/money'

export const emptyForm = () => ({ orderTitle: '', amountInteger: '', amountDecimal: '00', payMode: '', orderExpireDate: '', stageId: '', remark: '' })
export type PayApplicationForm = ReturnType<typeof emptyForm>

/** A refused order as the form that raises it again. */
export function toForm({ orderTitle, payAmount, payMode, orderExpireDate, stageId, remark }: ContractPayOrder): PayApplicationForm {
  const [amountInteger, amountDecimal] = money(payAmount).toFixed(2).split('.') as [string, string]
  return { orderTitle, amountInteger, amountDecimal, payMode: String(payMode), orderExpireDate, stageId: String(stageId ?? ''), remark: remark ?? '' }
}

export const tidyInteger = (digits: string): string => digits.replace(/^0+(?=\d)/, '')
export const tidyDecimal = (digits: string): string => digits.padEnd(2, '0')

export function findApplicationFault({ orderTitle, amountInteger, payMode, orderExpireDate }: PayApplicationForm): string | undefined {
  if (!orderTitle || !orderTitlePattern.test(orderTitle)) return '请填写正确的申请标题'
  if (!amountInteger) return '请填写付款金额'
  if (!payMode) return '请选择付款模式'
  if (!orderExpireDate) return '请选择预期时限'
}

export const toApplication = ({ amountInteger, amountDecimal, ...fields }: PayApplicationForm, contractId: Id): PayApplication =>
  ({ ...fields, contractId, payAmount: `${tidyInteger(amountInteger)}.${tidyDecimal(amountDecimal)}` })
