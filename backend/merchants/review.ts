import { AuditStatus, SignatoryType, type MaskedSignatory, type MerchantSignatory } from '@/api/merchant'
import type { MerchantDetails } from '@/api/merchantRules'
import { DAY } from '@/common/date'
import { maskName, maskNumber } from '@/common/mask'
import type { Api } from '../core/api.ts'
import type { Reviewed } from './records.ts'

const signingTime = 7 * DAY

/** Whoever signs as the legal person must be the one whom the merchant's details name. */
export function whyNotLegalPerson({ legalName, legalCertNo }: MerchantDetails, { type, name, certNo }: MerchantSignatory): string | undefined {
  if (type === SignatoryType.LEGAL && (name !== legalName || certNo !== legalCertNo)) return '签约人与法定代表人/经营者信息不一致'
}

/** Hands a matter to the provider, who first sends the signatory an SMS if there is one. */
export function startReview({ deadlines }: Api, matter: Reviewed, signatory?: MerchantSignatory): void {
  Object.assign(matter, { auditStatus: AuditStatus.UNDER_REVIEW, reason: '', signatory, isSigned: false })
  if (signatory) deadlines.set('merchantSigning', matter.id, Date.now() + signingTime)
}

export function sign({ deadlines }: Api, matter: Reviewed): void {
  matter.isSigned = true
  deadlines.clear('merchantSigning', matter.id)
}

export function endReview({ deadlines }: Api, matter: Reviewed, auditStatus: AuditStatus, reason = ''): void {
  Object.assign(matter, { auditStatus, reason })
  deadlines.clear('merchantSigning', matter.id)
}

export const maskSignatory = ({ type, name, certNo, mobileNo }: MerchantSignatory): MaskedSignatory =>
  ({ type, realNameDesensitize: maskName(name), legalCertNoDesensitize: maskNumber(certNo), phoneNoDesensitize: maskNumber(mobileNo) })
