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

/** Whoever types or pastes an amount with its point fills both fields at once. */
export function tidyAmount({ amountInteger, amountDecimal }: Pick<PayApplicationForm, 'amountInteger' | 'amountDecimal'>) {
  const [whole = '', part] = amountInteger.replace(/^\./, '0.').split(/\.+/)
  return { amountInteger: whole.replace(/^0+(?=\d)/, ''), amountDecimal: (part || amountDecimal).slice(0, 2).padEnd(2, '0') }
}

export function findApplicationFault({ orderTitle, amountInteger, payMode, orderExpireDate }: PayApplicationForm): string | undefined {
  if (!orderTitle || !orderTitlePattern.test(orderTitle)) return '请填写正确的申请标题'
  if (!amountInteger) return '请填写付款金额'
  if (!payMode) return '请选择付款模式'
  if (!orderExpireDate) return '请选择预期时限'
}

export function toApplication(form: PayApplicationForm, contractId: Id): PayApplication {
  const { amountInteger, amountDecimal, ...fields } = { ...form, ...tidyAmount(form) }
  return { ...fields, contractId, payAmount: `${amountInteger}.${amountDecimal}` }
}
