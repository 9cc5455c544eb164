import { AuditStatus } from '@/api/merchant'
import { PayType, type BusinessSummary } from '@/api/merchantBusiness'
import type { Id } from '@/common/call'
import { pageLink } from '@/platform/navigation'

interface BusinessKind {
  title: string
  icon: string
  /** After the review more steps follow on its own page, so the row here only tells whether the review has passed. */
  hasSteps?: boolean
  linkTo?: (query: { id?: Id, merchantId: Id, industryId: Id }) => string
}

export const businessKinds: Record<PayType, BusinessKind> = {
  [PayType.E_BANK]: {
    title: '开通网银支付',
    icon: 'ph-bank-duotone text-brand',
    linkTo: ({ id, merchantId, industryId }) => id
      ? pageLink('pages/tools/account-management/activateEBankDetail', { id, industryId })
      : pageLink('pages/tools/account-management/activateEBank', { merchantId, industryId }),
  },
  [PayType.LARGE]: { title: '开通大额支付', icon: 'ph-coins-duotone text-warning' },
  [PayType.WECHAT]: {
    title: '开通微信',
    icon: 'ph-wechat-logo-duotone text-success',
    hasSteps: true,
    linkTo: query => pageLink('pages/tools/account-management/activateWechat', query),
  },
  [PayType.ALIPAY]: {
    title: '开通支付宝',
    icon: 'ph-wallet-duotone text-enterprise',
    hasSteps: true,
    linkTo: query => pageLink('pages/tools/account-management/activateZhifuPay', query),
  },
  [PayType.SPLIT]: {
    title: '开通分账',
    icon: 'ph-arrows-split-duotone text-brand',
    linkTo: ({ id, ...merchant }) => id
      ? pageLink('pages/tools/account-management/activateFenzhangDetail', { id, ...merchant })
      : pageLink('pages/tools/account-management/activateFenzhang', merchant),
  },
}

const reviewLabels: Record<AuditStatus, { text: string, colour: string }> = {
  [AuditStatus.UNDER_REVIEW]: { text: '审核中', colour: 'text-warning-deep' },
  [AuditStatus.PASSED]: { text: '审核通过', colour: 'text-success-deep' },
  [AuditStatus.REJECTED]: { text: '审核拒绝', colour: 'text-danger-deep' },
  [AuditStatus.FAILED]: { text: '失败', colour: 'text-danger-deep' },
  [AuditStatus.SIGNING_REFUSED]: { text: '拒签', colour: 'text-danger-deep' },
}

export function labelOf({ id, payType, auditStatus }: BusinessSummary): { text: string, colour: string } | undefined {
  if (!id) return { text: '前往开通', colour: 'text-brand-deep' }
  if (!businessKinds[payType].hasSteps) return auditStatus && reviewLabels[auditStatus]
  return auditStatus === AuditStatus.PASSED ? { text: '已完成', colour: 'text-success-deep' } : { text: '进行中', colour: 'text-warning-deep' }
}

/** The blocks of the page. A kind that the app doesn't know shows nothing. */
export function groupBusinesses(businesses: BusinessSummary[]): { title: string, note?: string, rows: BusinessSummary[] }[] {
  return [
    { title: '收款方式', rows: businesses.filter(({ payType }) => payType in businessKinds && payType !== PayType.SPLIT) },
    {
      title: '分账开通',
      note: '若您已开通收款方式中的一种，请务必再次开通上方的分账功能。',
      rows: businesses.filter(({ payType }) => payType === PayType.SPLIT),
    },
  ].filter(({ rows }) => rows.length)
}
