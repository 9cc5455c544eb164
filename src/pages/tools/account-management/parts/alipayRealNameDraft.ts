import type { Merchant } from '@/api/merchant'
import { UNLIMITED } from '@/api/merchantRules'
import type { AlipayRealName } from '@/api/realName'
import { alipayNames, ContactType, pickTexts, type AlipayValues } from '@/api/realNameRules'
import { formatDate } from '@/common/date'
import { maskName } from '@/common/mask'
import { formatPlace } from '@/common/place'
import { maskIdNumber, maskMobile } from '@/components/merchant/masks'
import { chooseContact, fillIn, readDocumentDate, toValues, type Particulars, type RealNameDraft } from '@/components/merchant/real-name/draft'

/** The merchant's record, with what a back end may know beyond its application. */
export type KnownMerchant = Partial<Merchant & Omit<AlipayValues, 'entType'> & Record<'contactIdCardNumber' | 'contactCertNo' | 'contactNameDesensitize', string>>

/** Alipay's names for the codes, for a merchant that doesn't name its type. */
const entTypeNames: Record<string, string> = { 1: '企业', 2: '事业单位', 3: '社会组织', 4: '政府机关', 6: '小微商户' }

const toContact = (name = '', maskedName = '', idCardNumber = ''): Particulars =>
  ({ values: { name, idCardNumber }, masks: { name: maskedName || maskName(name), idCardNumber: maskIdNumber(idCardNumber) } })

function validityOf(merchant: KnownMerchant) {
  const today = formatDate(Date.now())
  const begin = readDocumentDate(merchant.licenseBeginDate || merchant.effectTime)
  const end = readDocumentDate(merchant.licenseEndDate || merchant.expireTime)
  return { effectTime: begin > today ? today : begin, expireTime: !end && merchant.licenseValidityType === '1' ? UNLIMITED : end }
}

/** A first application, with the legal person as its contact. */
function draftOf(merchant: KnownMerchant): RealNameDraft {
  const legalPerson = toContact(merchant.legalName || merchant.certLegalPerson, merchant.legalNameDesensitize, merchant.legalCertNo)
  const agent = toContact(merchant.contactName, merchant.contactNameDesensitize, merchant.contactIdCardNumber || merchant.contactCertNo)
  const address = formatPlace([merchant.provName, merchant.areaName, merchant.districtName, merchant.detailAddr || merchant.regDetail])
  const values = toValues({
    ...legalPerson.values,
    ...validityOf(merchant),
    entType: merchant.entType || '7',
    entTypeName: merchant.entTypeName || entTypeNames[merchant.entType ?? ''] || '个体工商户',
    licensePic: merchant.licensePic,
    companyProveCopy: merchant.companyProveCopy,
    certNumber: merchant.licenseCode,
    certMerchantName: merchant.regName || merchant.shortName || merchant.certMerchantName,
    certLegalPerson: legalPerson.values.name,
    certCompanyAddress: address || merchant.certCompanyAddress,
    contactType: ContactType.LEGAL,
    mobile: merchant.contactMobileNo,
  })
  return {
    values,
    masks: { ...legalPerson.masks, certLegalPerson: legalPerson.masks.name, mobile: maskMobile(values.mobile) },
    contacts: { [ContactType.LEGAL]: legalPerson, [ContactType.AGENT]: agent },
  }
}

const datesOf = (stored: Partial<AlipayValues>) => ({ effectTime: readDocumentDate(stored.effectTime), expireTime: readDocumentDate(stored.expireTime) })
const editableNames = ['certMerchantName', 'certCompanyAddress', 'effectTime', 'expireTime', 'mobile', 'idCardNumber', 'companyProveCopy'] as const

/** What a stored application holds replaces what the merchant's record suggests. */
export function startDraft(merchant: KnownMerchant, stored?: Partial<AlipayValues> | null): RealNameDraft {
  const draft = draftOf(merchant)
  if (!stored) return draft
  if (stored.contactType) chooseContact(draft, stored.contactType as ContactType)
  const filled = Object.entries(pickTexts(editableNames, { ...stored, ...datesOf(stored) })).filter(([, value]) => value)
  const values = { ...draft.values, ...Object.fromEntries(filled) }
  fillIn(draft, { values, masks: { mobile: maskMobile(values.mobile), idCardNumber: maskIdNumber(values.idCardNumber) } })
  return draft
}

export function toBody({ values }: RealNameDraft): AlipayValues {
  return { ...pickTexts(alipayNames, values), effectTime: values.effectTime.replaceAll('-', ''), expireTime: values.expireTime.replaceAll('-', '') }
}

export const maskedContactOf = (stored: AlipayRealName): string => stored.contactNameDesensitize || maskName(stored.name ?? '')

export function toView(stored: AlipayRealName): RealNameDraft {
  const values = toValues({ ...stored, ...datesOf(stored) })
  const name = maskedContactOf(stored)
  // The back end may hide other characters than we do. Side by side, two different masks would reveal the name.
  const certLegalPerson = values.certLegalPerson === values.name ? name : maskName(values.certLegalPerson)
  return { values, masks: { name, certLegalPerson, mobile: maskMobile(values.mobile), idCardNumber: maskIdNumber(values.idCardNumber) } }
}
