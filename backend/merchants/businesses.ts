/*
 * Manages the payment businesses of a merchant, which are looked up by merchant and payment type.
 * Applying creates a row or reuses the one that was turned down and starts a review; deciding ends
 * the review and tells the managers. Large payment skips all this and is added as already passed.
 * `payMethodsOf` reads the outcome and lists what a payer can use.
 */
import { AuditStatus, isTurnedDown, type MerchantSignatory } from '@/api/merchant'
import { PayType, type BusinessDetails, type PayMethod } from '@/api/merchantBusiness'
import type { MerchantData, NoticeCodeOf } from '@/api/noticeData'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { User } from '../users/records.ts'
import { findSubmitted, getOwnMerchant, tellManagers } from './merchants.ts'
import type { Business, MerchantRow } from './records.ts'
import { endReview, startReview } from './review.ts'

/**
 * Kinds with `needsVerification` can't take payments after the review alone; the row must also
 * have `isVerified`. The template is the same whether the business passed or failed, and only
 * title and content differ.
 */
export const businessKinds: Record<PayType, { name: string, templateType: NoticeCodeOf<MerchantData>, needsVerification?: boolean }> = {
  [PayType.E_BANK]: { name: '网银支付', templateType: 'WZKTCG' },
  [PayType.LARGE]: { name: '大额支付', templateType: 'ZZKTCG' },
  [PayType.WECHAT]: { name: '微信支付', templateType: 'WZKTCG', needsVerification: true },
  [PayType.ALIPAY]: { name: '支付宝', templateType: 'ZZKTCG', needsVerification: true },
  [PayType.SPLIT]: { name: '分账', templateType: 'FZKTSC' },
}

export const findBusiness = ({ world }: Api, merchant: MerchantRow, payType: PayType): Business | undefined =>
  world.table('businesses').find(business => business.merchantId === merchant.id && business.payType === payType)

export function getOwnBusiness(api: Api, user: User, id: number): { business: Business, merchant: MerchantRow } {
  const business = api.world.table('businesses').get(id)
  if (!business) throw new Refusal('业务不存在')
  // The merchant is taken from the stored business, not from the caller, and `getOwnMerchant`
  // decides whether this user may reach it.
  return { business, merchant: getOwnMerchant(api, user, business.merchantId) }
}

/** The ways in which an enterprise can be paid in an industry. None until it has an open merchant there. */
export function payMethodsOf(api: Api, entId: number, industryId: number): PayMethod[] {
  const merchant = findSubmitted(api, entId, industryId)
  // A missing merchant gives undefined here, which also differs from PASSED and ends in the empty
  // list.
  if (merchant?.auditStatus !== AuditStatus.PASSED) return []
  // Splitting isn't a way to pay, so it is left out. The methods are returned in the order of this
  // list.
  return [PayType.WECHAT, PayType.ALIPAY, PayType.E_BANK, PayType.LARGE].filter((payType) => {
    const business = findBusiness(api, merchant, payType)
    // WeChat that has passed but isn't verified is left out, while e-bank that has passed counts
    // even with `isVerified` false.
    return business?.auditStatus === AuditStatus.PASSED && (business.isVerified || !businessKinds[payType].needsVerification)
  })
}

/** Nobody applies for large payments: they come with the merchant. */
export function openLargePayment({ world }: Api, merchant: MerchantRow): void {
  // `isVerified` can stay false because this kind needs no verification, so it is usable at once.
  world.table('businesses').add({ merchantId: merchant.id, payType: PayType.LARGE, auditStatus: AuditStatus.PASSED, isVerified: false })
}

/** A business that was turned down is applied for again under the same id. */
export function applyForBusiness(api: Api, merchant: MerchantRow, payType: PayType, signatory: MerchantSignatory, details?: BusinessDetails): Business {
  if (merchant.auditStatus !== AuditStatus.PASSED) throw new Refusal('商户尚未开通')
  const former = findBusiness(api, merchant, payType)
  // Only a turned down business may be applied for again. One that is under review or has passed
  // is left untouched.
  if (former && !isTurnedDown(former.auditStatus)) throw new Refusal('该业务已申请，请勿重复提交')
  // A reused row keeps its `isVerified` as well as its id; only a new row starts as unverified.
  const business = former ?? api.world.table('businesses').add({ merchantId: merchant.id, payType, isVerified: false })
  // The old details are replaced as a whole, and for a kind without details they become undefined.
  business.details = details
  startReview(api, business, signatory)
  return business
}

export function decideBusiness(api: Api, business: Business, status: AuditStatus, reason = ''): void {
  endReview(api, business, status, reason)
  // The `!` relies on the merchant of a business staying in its table.
  const merchant = api.world.table('merchants').get(business.merchantId)!
  const { name, templateType, needsVerification } = businessKinds[business.payType]
  const subject = `「${merchant.details.shortName}」的${name}业务`
  const tell = (title: string, content: string) => tellManagers(api, merchant, { templateType, title, content })
  // There are three notices: failed with the reason, passed but still waiting for verification,
  // and ready for use.
  if (status !== AuditStatus.PASSED) tell(`${name}业务开通失败`, `${subject}未能开通：${reason}`)
  else if (needsVerification) tell(`${name}业务审核通过`, `${subject}已通过审核，完成实名及核验后即可收款`)
  else tell(`${name}业务开通成功`, `${subject}已通过审核`)
}
