import { AuditStatus } from '@/api/merchant'
import { PayType } from '@/api/merchantBusiness'
import { canSubmitAgain, RealNameState } from '@/api/realName'
import type { AlipayValues, WechatValues } from '@/api/realNameRules'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Row } from '../core/world.ts'
import { businessKinds } from './businesses.ts'
import { tellManagers } from './merchants.ts'
import type { Business, MerchantRow } from './records.ts'

declare module '../core/world.ts' {
  interface Tables { realNames: RealName }
}

export type Halt = typeof RealNameState['REJECTED' | 'FROZEN' | 'CANCELLED']
export type Filed = { payType: typeof PayType.WECHAT, values: WechatValues } | { payType: typeof PayType.ALIPAY, values: AlipayValues }

/** The real-name verification of one WeChat or Alipay business. */
export interface RealName extends Row {
  businessId: number
  filed: Filed
  /** The number of steps that are done. A frozen verification keeps it, and goes on from there. */
  stepsDone: number
  halt?: { state: Halt, reason: string }
}

interface Step { state: RealNameState, name: string }

const review: Step = { state: RealNameState.UNDER_REVIEW, name: '审核资料' }
const confirmContact: Step = { state: RealNameState.CONFIRM_CONTACT, name: '确认联系信息' }
const verifyAccount: Step = { state: RealNameState.VERIFY_ACCOUNT, name: '账户验证' }

/** After the review, the contact does each step by scanning a code. WeChat calls an application passed before its last step. */
export const verifiers: Record<Filed['payType'], { name: string, steps: Step[] }> = {
  [PayType.WECHAT]: { name: '微信', steps: [review, confirmContact, verifyAccount, { state: RealNameState.PASSED, name: '授权' }] },
  [PayType.ALIPAY]: { name: '支付宝', steps: [review, confirmContact, { state: RealNameState.VERIFY_SUB_MERCHANT, name: '核实子商户号' }, verifyAccount] },
}

export const findRealName = ({ world }: Api, business: Business): RealName | undefined =>
  world.table('realNames').find(({ businessId }) => businessId === business.id)

const businessOf = ({ world }: Api, { businessId }: RealName) => world.table('businesses').get(businessId)!
export const merchantOf = (api: Api, realName: RealName): MerchantRow => api.world.table('merchants').get(businessOf(api, realName).merchantId)!

/** Nothing once all steps are done. */
export const nextStepOf = ({ filed, stepsDone }: RealName): Step | undefined => verifiers[filed.payType].steps[stepsDone]
export const stateOf = (realName: RealName): RealNameState => realName.halt?.state ?? nextStepOf(realName)?.state ?? RealNameState.PASSED

/** The sub-merchant number is given with the passed review, and is void with the application. */
export const subMerchantNoOf = (realName: RealName): string | undefined =>
  realName.stepsDone > 0 && !canSubmitAgain(realName.halt?.state) ? `99${realName.id}` : undefined

/** An application that was rejected or cancelled starts anew under the same id. */
export function submitRealName(api: Api, business: Business, filed: Filed): RealName {
  if (business.auditStatus !== AuditStatus.PASSED) throw new Refusal('收款业务审核通过后才能提交实名信息')
  const former = findRealName(api, business)
  if (!former) return api.world.table('realNames').add({ businessId: business.id, filed, stepsDone: 0 })
  if (!canSubmitAgain(stateOf(former))) throw new Refusal('实名信息已提交，请勿重复提交')
  return Object.assign(former, { filed, stepsDone: 0, halt: undefined })
}

/** Each decision opens or closes the way to pay, and is told to those who manage the accounts. */
function announce(api: Api, realName: RealName, outcome: string, detail: string) {
  const { payType } = realName.filed
  const merchant = merchantOf(api, realName)
  const title = `${verifiers[payType].name}实名${outcome}`
  businessOf(api, realName).isVerified = !realName.halt && !nextStepOf(realName)
  tellManagers(api, merchant, { templateType: businessKinds[payType].templateType, title, content: `「${merchant.details.shortName}」的${title}：${detail}` })
}

function describeNext(realName: RealName) {
  const next = nextStepOf(realName)
  return next ? `请联系人扫码完成${next.name}` : '可正常收款'
}

export function finishStep(api: Api, realName: RealName): void {
  const finished = nextStepOf(realName)
  realName.stepsDone++
  if (nextStepOf(realName)) announce(api, realName, finished === review ? '信息审核通过' : '核验有新进展', describeNext(realName))
  else announce(api, realName, '认证已完成', describeNext(realName))
}

const haltOutcomes: Record<Halt, string> = {
  [RealNameState.REJECTED]: '信息审核驳回',
  [RealNameState.FROZEN]: '认证已冻结',
  [RealNameState.CANCELLED]: '申请已作废',
}

export function haltRealName(api: Api, realName: RealName, state: Halt, reason: string): void {
  realName.halt = { state, reason }
  announce(api, realName, haltOutcomes[state], reason)
}

export function unfreeze(api: Api, realName: RealName): void {
  realName.halt = undefined
  announce(api, realName, '认证已解冻', describeNext(realName))
}
