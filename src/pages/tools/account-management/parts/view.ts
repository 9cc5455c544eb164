import { AuditStatus, isTurnedDown, type Merchant } from '@/api/merchant'

/** A parsed document is inert: nothing in it runs or loads. */
const toPlainText = (markup = ''): string => new DOMParser().parseFromString(markup, 'text/html').body.textContent

export function bannerOf({ auditStatus, auditErrorMsg }: Pick<Merchant, 'auditStatus' | 'auditErrorMsg'>, hasWaitingChange?: boolean): { title: string, text: string } {
  if (auditStatus === AuditStatus.UNDER_REVIEW) return { title: '审核中', text: '您的商户信息正在审核中...' }
  if (auditStatus === AuditStatus.PASSED) return { title: '开通成功', text: hasWaitingChange ? '您的商户已开通\n修改的信息正在审核中，通过后生效' : '您的商户已开通' }
  return { title: isTurnedDown(auditStatus) ? '开通失败' : '', text: toPlainText(auditErrorMsg ?? '') }
}

export function changeStateTextOf(status?: string): string {
  if (status === AuditStatus.UNDER_REVIEW) return '审核中'
  if (status === AuditStatus.PASSED) return '审核通过'
  return isTurnedDown(status) ? '审核拒绝' : ''
}

/** A text that can't be read marks no block. */
export function readChangedBlocks(changeModuleNo?: string): string[] {
  try {
    const numbers: unknown = JSON.parse(changeModuleNo ?? '')
    return Array.isArray(numbers) ? numbers : []
  }
  catch {
    return []
  }
}
