import { AuditStatus, isTurnedDown, SignatoryType } from '@/api/merchant'
import { PayType, type MerchantBusiness } from '@/api/merchantBusiness'
import { maskName } from '@/common/mask'
import { openPage, replacePage } from '@/platform/navigation'
import { maskIdNumber, maskMobile } from './masks'
import { reviewToneOf } from './reviewLooks'
import { phoneNoteFor, signatoryKinds } from './signatoryKinds'

type FormQuery = Pick<MerchantBusiness, 'id' | 'merchantId' | 'industryId'>
interface BusinessView { title: string, certLabel: string, editText: string, openForm: (query: FormQuery) => unknown }

/** The differences between the detail pages of the receiving businesses. */
export const businessViews = {
  [PayType.E_BANK]: {
    title: '网银收款开通',
    certLabel: '身份证',
    editText: '修改',
    openForm: query => openPage('pages/tools/account-management/activateEBank', query),
  },
  [PayType.SPLIT]: {
    title: '分账开通',
    certLabel: '身份证',
    editText: '信息修改',
    openForm: query => openPage('pages/tools/account-management/activateFenzhang', query),
  },
  [PayType.WECHAT]: {
    title: '开通微信收款业务',
    certLabel: '身份证号',
    editText: '修改',
    openForm: query => openPage('pages/weChatBusiness/activateWechatPayment', query),
  },
  [PayType.ALIPAY]: {
    title: '开通支付宝收款业务',
    certLabel: '身份证号',
    editText: '重新申请',
    openForm: query => replacePage('pages/tools/account-management/alipayBusinessApply', query),
  },
} satisfies Record<string, BusinessView>

const failureTitles: Record<string, string> = { [AuditStatus.REJECTED]: '审核拒绝', [AuditStatus.FAILED]: '失败', [AuditStatus.SIGNING_REFUSED]: '拒签' }
const alipayFailureTitles: Record<string, string> = { ...failureTitles, [AuditStatus.FAILED]: '系统处理失败' }

export function bannerOf({ payType, auditStatus, applyReason, refuseReason }: MerchantBusiness) {
  const tone = reviewToneOf(auditStatus)
  if (auditStatus === AuditStatus.PASSED) return { tone, title: '审核通过：您的业务开通成功！' }
  if (auditStatus === AuditStatus.UNDER_REVIEW) return { tone, title: '审核中', text: '您的业务信息正在审核中...' }
  const reason = applyReason || refuseReason
  if (payType === PayType.ALIPAY) return { tone, title: alipayFailureTitles[auditStatus ?? ''] ?? '未知状态', text: reason || '请根据提示修改后重新提交' }
  return { tone, title: failureTitles[auditStatus ?? ''], text: reason }
}

export function canEdit({ payType, auditStatus }: MerchantBusiness): boolean {
  if (payType === PayType.ALIPAY) return isTurnedDown(auditStatus)
  return auditStatus !== AuditStatus.PASSED && auditStatus !== AuditStatus.UNDER_REVIEW
}

/** A value that the back end has not masked is masked here. */
export function signatoryOf({ payType, signUserInfo: signatory }: MerchantBusiness) {
  return {
    kind: signatoryKinds.find(({ id }) => id === signatory?.type)?.title,
    name: signatory?.realNameDesensitize || maskName(signatory?.name ?? ''),
    certNo: signatory?.legalCertNoDesensitize || maskIdNumber(signatory?.certNo ?? ''),
    mobileNo: signatory?.phoneNoDesensitize || maskMobile(signatory?.mobileNo ?? ''),
    note: phoneNoteFor(payType === PayType.ALIPAY ? signatory?.type : SignatoryType.CONTACT),
  }
}
