/*
 * Takes a merchant from draft through submission to a decision, and takes later changes of an open
 * merchant along a similar path. Submitting checks the details, stores them and starts a review;
 * the decide functions end that review, write the outcome to the merchant and notify its managers.
 * Bad input ends in one of two ways: a thrown `Refusal`, or a returned result with `success:
 * false` and a message. The checks come before the first write, so input that fails them leaves
 * the records as they were.
 */
import { AuditStatus, type MerchantOrderResult, type MerchantSignatory } from '@/api/merchant'
import {
  demandOf,
  detailNames,
  findDetailsFault,
  findSignatoryFault,
  merchantBlocks,
  type BlockNumber,
  type DetailName,
  type MerchantDetails,
} from '@/api/merchantRules'
import { maskName, maskNumber } from '@/common/mask'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { openLargePayment } from './businesses.ts'
import { authenticationOf, findSubmitted, tellManagers } from './merchants.ts'
import type { MerchantChange, MerchantRow } from './records.ts'
import { endReview, startReview, whyNotLegalPerson } from './review.ts'

/**
 * The part of a merchant that the applicant fills in. State and provider ids are left out, so
 * storing a filing over an existing row keeps them.
 */
export type Filing = Pick<MerchantRow, 'entId' | 'industryId' | 'details'>
type Turndown = Extract<MerchantOrderResult, { success: false }>

/**
 * An existing row is changed in place and keeps its id; without one a new row is added. The
 * industry is looked up first, so an unknown id changes nothing.
 */
function keep(api: Api, filing: Filing, merchant?: MerchantRow): MerchantRow {
  if (!api.world.table('industries').get(filing.industryId)) throw new Refusal('请选择所服务的产业')
  return merchant ? Object.assign(merchant, filing) : api.world.table('merchants').add(filing)
}

export function saveDraft(api: Api, filing: Filing, draft?: MerchantRow): MerchantRow {
  // A draft is a row without a status. Once submitted it can't become a draft again, not even
  // after it was turned down. The details themselves aren't checked until submission.
  if (draft?.auditStatus) throw new Refusal('商户已提交，不能暂存')
  return keep(api, filing, draft)
}

/** Why the provider doesn't take these details, if it doesn't. */
function checkDetails(api: Api, { entId, details }: Filing): Turndown | undefined {
  const { entType, licenceNo } = authenticationOf(api, entId)
  // A fault in the details throws, whereas a clash with the records further down comes back as a
  // turndown.
  const fault = findDetailsFault(details, entType)
  if (fault) throw new Refusal(fault)

  // Drafts don't hold a licence code, and neither do the enterprise's own rows, so it can apply in
  // several industries with one licence.
  const other = api.world.table('merchants').find(row => row.entId !== entId && !!row.auditStatus && row.details.licenseCode === details.licenseCode)
  if (other) {
    // The contact belongs to another enterprise, so his name and number are masked before they go
    // into the answer.
    const contact = { contactName: maskName(other.details.contactName), contactMobile: maskNumber(other.details.contactMobileNo) }
    return { success: false, errorMsg: '该统一社会信用代码已有开通记录', licenceNo: details.licenseCode, ...contact }
  }
  if (licenceNo !== details.licenseCode) return { success: false, errorMsg: '统一社会信用代码与平台认证信息不一致' }
}

/**
 * A missing or badly filled signatory throws; one who is well filled in but isn't the legal person
 * of these details is turned down.
 */
function checkSignatory(details: MerchantDetails, signatory?: MerchantSignatory): Turndown | undefined {
  if (!signatory) throw new Refusal('请填写签约人信息')
  const fault = findSignatoryFault(signatory)
  if (fault) throw new Refusal(fault)
  const errorMsg = whyNotLegalPerson(details, signatory)
  if (errorMsg) return { success: false, errorMsg }
}

/** Submits a new application, a draft, or an application that was turned down. One that the provider knows already has to be signed. */
export function submitApplication(api: Api, filing: Filing, merchant?: MerchantRow, signatory?: MerchantSignatory): MerchantOrderResult {
  if (merchant?.auditStatus === AuditStatus.UNDER_REVIEW) throw new Refusal('商户正在审核中，暂不能修改')
  // Once the merchant has a provider id its industry is fixed: if it was registered in industry 3
  // and the filing says 5, it stays in 3.
  const isKnown = !!merchant?.huifuId
  const industryId = isKnown ? merchant.industryId : filing.industryId
  const submitted = findSubmitted(api, filing.entId, industryId)
  // Rows are compared by identity. An application that is submitted again may find itself here,
  // which is no conflict.
  if (submitted && submitted !== merchant) throw new Refusal('该产业已申请过收款商户')
  // The signatory is looked at only when the details have passed, so the caller gets one turndown
  // at a time.
  const turndown = checkDetails(api, filing) ?? (isKnown ? checkSignatory(filing.details, signatory) : undefined)
  if (turndown) return turndown

  // `industryId` has to follow the spread, or the industry from the filing would win over the
  // fixed one.
  const kept = keep(api, { ...filing, industryId }, merchant)
  startReview(api, kept, isKnown ? signatory : undefined)
  return { success: true, id: kept.id }
}

export const changesOf = ({ world }: Api, merchant: MerchantRow): MerchantChange[] =>
  world.table('merchantChanges').filter(({ merchantId }) => merchantId === merchant.id)

/** Asks for a change of an open merchant, which goes on with its old details meanwhile. */
export function requestChange(api: Api, merchant: MerchantRow, wished: MerchantDetails, signatory?: MerchantSignatory): MerchantOrderResult {
  // One change at a time: a change carries the full details and replaces them all when it passes,
  // so a second one in parallel would undo the first.
  if (changesOf(api, merchant).some(({ auditStatus }) => auditStatus === AuditStatus.UNDER_REVIEW)) {
    return { success: false, errorMsg: '已有修改正在审核中，请等待审核结束' }
  }
  const locked = detailNames.filter(name => demandOf(name).isLocked)
  // Locked fields take their present value whatever was wished. A different value there raises no
  // error and doesn't count as a change.
  const details = { ...wished, ...Object.fromEntries(locked.map(name => [name, merchant.details[name]])) }
  const turndown = checkDetails(api, { ...merchant, details }) ?? checkSignatory(details, signatory)
  if (turndown) return turndown

  const isChanged = (name: string) => details[name as DetailName] !== merchant.details[name as DetailName]
  // A block is listed once if at least one of its fields differs, however many do. The comparison
  // is strict, so 1 and '1' would count as different.
  const blocks = Object.entries(merchantBlocks).filter(([, fields]) => Object.keys(fields).some(isChanged)).map(([block]) => block as BlockNumber)
  if (!blocks.length) return { success: false, errorMsg: '您尚未修改任何信息' }
  // The new details wait in their own row, and the merchant keeps its old ones until
  // `decideChange` copies them over.
  startReview(api, api.world.table('merchantChanges').add({ merchantId: merchant.id, details, blocks, createTime: Date.now() }), signatory)
  return { success: true, id: merchant.id }
}

/**
 * The provider id is made from the row id, padded to twelve digits: merchant 42 gets
 * 6666000000000042. `??=` keeps an id from an earlier round, so a merchant that failed and passes
 * later isn't registered under a second one.
 */
export function decideApplication(api: Api, merchant: MerchantRow, status: AuditStatus, reason = ''): void {
  endReview(api, merchant, status, reason)
  // The provider registers a merchant when the review passes; setting it up can still fail after that.
  if (status === AuditStatus.PASSED || status === AuditStatus.FAILED) merchant.huifuId ??= `6666${String(merchant.id).padStart(12, '0')}`
  const name = `「${merchant.details.shortName}」`
  // The early return keeps large payments closed unless the review has passed.
  if (status !== AuditStatus.PASSED) return tellManagers(api, merchant, { templateType: 'SKSHSB', title: '收款商户开通失败', content: `${name}未能开通：${reason}` })
  openLargePayment(api, merchant)
  tellManagers(api, merchant, { templateType: 'SKSHCG', title: '收款商户开通成功', content: `${name}已开通，请前往业务设置激活收款方式` })
}

export function decideChange(api: Api, change: MerchantChange, status: AuditStatus, reason = ''): void {
  endReview(api, change, status, reason)
  const merchant = api.world.table('merchants').get(change.merchantId)!
  // The name is read before the details are replaced, so the notice still uses the old short name
  // when the change alters it.
  const name = `「${merchant.details.shortName}」`
  if (status !== AuditStatus.PASSED) return tellManagers(api, merchant, { templateType: 'SKSHSB', title: '商户信息修改失败', content: `${name}的修改未通过：${reason}` })
  // The merchant gets a copy, so that replacing a field on it later leaves the change record as it
  // was filed.
  merchant.details = { ...change.details }
  tellManagers(api, merchant, { templateType: 'SKSHCG', title: '商户信息修改成功', content: `${name}的修改已生效` })
}
