/*
 * Derives what the account pages show from a merchant's submit and audit status: a state text, the
 * buttons with their links, and the industries still on offer.
 */
import { AuditStatus, isAppliedFor, isTurnedDown, SubmitStatus, type MerchantSummary, type ServedIndustry } from '@/api/merchant'
import { appConfig } from '@/common/config'
import { pageLink } from '@/platform/navigation'

export const defaultIndustry: ServedIndustry = { id: appConfig.defaultServedIndustryId, name: '垒岚' }

const MAX_SERVED_INDUSTRIES = 6

/**
 * The limit switches the whole list: with 5 industries applied for it is returned unchanged,
 * including those 5, and with 6 it is empty.
 */
export const offeredIndustries = (industries: ServedIndustry[]): ServedIndustry[] =>
  industries.filter(isAppliedFor).length < MAX_SERVED_INDUSTRIES ? industries : []

export const isDraft = ({ submitStatus }: MerchantSummary): boolean => submitStatus === SubmitStatus.DRAFT

export function stateTextOf(account: MerchantSummary): string {
  // A draft is judged by its submit status before the audit status is looked at.
  if (isDraft(account)) return '商户暂未开通'
  if (account.auditStatus === AuditStatus.UNDER_REVIEW) return '审核中'
  // Every audit status other than under review and passed reads as failed, including one that is
  // missing.
  return account.auditStatus === AuditStatus.PASSED ? '已开通' : '开通失败'
}

export function buttonsOf(account: MerchantSummary): { name: string, link: string, isSecondary?: boolean }[] {
  const { id, auditStatus, industryId, industryName } = account
  const view = pageLink('pages/tools/account-management/merchant-activation-see', { id })
  const form = pageLink('pages/tools/account-management/merchant-activation-edit', { id })
  const businesses = pageLink('pages/tools/account-management/merchantBusiness', { id, industryId, name: industryName })
  // Each button has its own condition, so one account can have several: a passed one gets both
  // 查看信息 and 业务设置. The array's order is the order of the result.
  return [
    { name: '查看信息', link: view, isSecondary: true, isShown: auditStatus === AuditStatus.PASSED },
    { name: '开通收款商户', link: form, isShown: isDraft(account) },
    { name: '前往查看', link: view, isShown: auditStatus === AuditStatus.UNDER_REVIEW },
    { name: '前往修改', link: form, isShown: isTurnedDown(auditStatus) },
    { name: '业务设置', link: businesses, isShown: auditStatus === AuditStatus.PASSED },
  ].filter(({ isShown }) => isShown)
}
