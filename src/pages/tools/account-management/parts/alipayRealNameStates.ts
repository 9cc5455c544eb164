/** What the Alipay pages show for each state of the real-name verification, and where they lead. */
import { AuditStatus, isTurnedDown } from '@/api/merchant'
import { RealNameState, type AlipayRealName } from '@/api/realName'
import type { Id } from '@/common/call'
import type { Banner } from '@/components/kit/state-banner/tones'
import { adviceFor, type Confirmation } from '@/components/merchant/real-name/confirmation'
import { businessStepOf, realNameSteps, type Hub } from '@/components/merchant/real-name/hubSteps'
import { pageLink } from '@/platform/navigation'
import { maskedContactOf } from './alipayRealNameDraft'

type Standing = Pick<AlipayRealName, 'id' | 'auditStatus' | 'applyReason'>

const followSteps = '您提交的支付宝实名信息已审核通过，请按照步骤操作即可'

/** The states after the passed review, which the confirmation page shows. */
const steps: Partial<Record<RealNameState, { title: string, step: string, text: string }>> = {
  [RealNameState.CONFIRM_CONTACT]: { title: '待联系人/法人确认', step: '待联系人/法人确认（商家注册-核实商家身份）', text: followSteps },
  [RealNameState.VERIFY_SUB_MERCHANT]: {
    title: '待核实商户号',
    step: '待核实商户号(商家注册-核实支付宝子商户号)',
    text: '您提交的支付宝实名信息已审核通过，请按照步骤扫码即可。',
  },
  [RealNameState.VERIFY_ACCOUNT]: { title: '待账户验证', step: '待账户验证（核实收款商户号）', text: followSteps },
  [RealNameState.PASSED]: { title: '已授权', step: '支付宝实名已完成', text: '已完成支付宝实名认证，可正常进行支付宝交易' },
}

function realNameLinkOf(businessId: Id | undefined, state: RealNameState, realNameId?: Id): string {
  const query = { businessId: businessId ?? '' }
  if (state === RealNameState.NOT_APPLIED) return pageLink('pages/tools/account-management/alipayRealName', query)
  if (state === RealNameState.REJECTED) return pageLink('pages/tools/account-management/alipayRealName', { ...query, realNameId })
  return pageLink(`pages/tools/account-management/${state in steps ? 'alipayPassedVerify' : 'alipayRealNameDetail'}`, query)
}

export function alipayHubOf(merchant: { merchantId: Id, industryId: Id }, business?: { id: Id, auditStatus?: AuditStatus }, realName?: Standing | null): Hub {
  const state = realName?.auditStatus || RealNameState.NOT_APPLIED
  const businessLink = business?.auditStatus && !isTurnedDown(business.auditStatus)
    ? pageLink('pages/tools/account-management/alipayBusinessDetail', { id: business.id })
    : pageLink('pages/tools/account-management/alipayBusinessApply', { id: business?.id, ...merchant })
  return {
    isBusinessPassed: business?.auditStatus === AuditStatus.PASSED,
    business: { state: businessStepOf(business?.auditStatus), link: businessLink },
    realName: { state: realNameSteps[state], link: realNameLinkOf(business?.id, state, realName?.id) },
  }
}

const banners: Partial<Record<RealNameState, Banner>> = {
  [RealNameState.UNDER_REVIEW]: { tone: 'waiting', title: '审核中', text: '您的实名认证信息正在审核中，预计 1-3 个工作日完成审核。' },
  [RealNameState.CONFIRM_CONTACT]: { tone: 'passed', title: '审核通过 - 待确认联系信息', text: '您提交的实名认证信息已审核通过，请联系人按照指引完成确认。' },
  [RealNameState.VERIFY_ACCOUNT]: { tone: 'passed', title: '审核通过 - 待账户验证', text: '请联系人完成账户验证以继续开通支付宝收款。' },
  [RealNameState.PASSED]: { tone: 'passed', title: '已授权', text: '已完成支付宝实名认证，可正常进行支付宝交易。' },
}

export function bannerOf({ auditStatus, applyReason }: Standing): Banner {
  const reasons = applyReason?.split(/[；;\n]/).map(reason => reason.trim()).filter(Boolean) ?? []
  if (auditStatus === RealNameState.REJECTED) {
    return { tone: 'failed', title: '审核驳回', text: reasons.join('\n') || '审核未通过，请根据驳回原因修改资料后重新提交。' }
  }
  const { text = '未知', pending = '' } = realNameSteps[auditStatus] ?? {}
  const title = text + pending
  return banners[auditStatus] ?? { tone: pending ? 'waiting' : 'failed', title, text: [`当前状态：${title}`, ...reasons].join('\n') }
}

/** The contact gets an SMS for these two steps. */
export const isContactStep = (state?: RealNameState): boolean => state === RealNameState.CONFIRM_CONTACT || state === RealNameState.VERIFY_ACCOUNT

export const subMerchantNoOf = ({ smid, subMchId }: AlipayRealName): string | undefined => smid || subMchId

export function confirmationOf(realName: AlipayRealName, code?: string): Confirmation {
  const due = steps[realName.auditStatus]
  const banner: Banner = due ? { tone: 'passed', text: due.text } : bannerOf(realName)
  const subMerchantNo = subMerchantNoOf(realName)
  const isPassed = realName.auditStatus === RealNameState.PASSED
  return {
    title: due?.title ?? banner.title!,
    step: due?.step,
    banner,
    merchantName: realName.certMerchantName || '商户名称',
    entTypeName: realName.entTypeName || '企业',
    subMerchantNos: subMerchantNo ? [subMerchantNo] : [],
    advice: adviceFor('支付宝'),
    code: isPassed ? undefined : code,
    contactName: isPassed ? undefined : maskedContactOf(realName),
  }
}
