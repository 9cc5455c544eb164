import { UNLIMITED, type MerchantDetails } from '@/api/merchantRules'
import { ocrBankAccountPermit, ocrBusinessLicense, ocrIdCare } from '@/api/recognition'

/** Reads the fields of an application from an uploaded picture. It answers undefined when the picture couldn't be read and the user should be told. */
export type Recognition = (imageUrl: string) => Promise<Partial<MerchantDetails> | undefined>

/** Documents are read as "YYYYMMDD". A licence that doesn't expire ends on the last day of 2999. */
function toDate(read?: string): string | undefined {
  if (read === UNLIMITED || read === '29991231') return UNLIMITED
  return /^(\d{4})(\d\d)(\d\d)$/.exec(read ?? '')?.slice(1).join('-')
}

/** Where the picture shows nothing, the field keeps what the user has typed. */
const onlyRead = (details: Partial<MerchantDetails>): Partial<MerchantDetails> => Object.fromEntries(Object.entries(details).filter(([, value]) => value))

export const readLicence: Recognition = async (imageUrl) => {
  const licence = await ocrBusinessLicense({ imageUrl })
  if (!licence) return undefined
  const foundDate = toDate(licence.establishDate)
  return onlyRead({
    regName: licence.entName,
    regDetail: licence.address,
    // The row counts in this unit, and takes digits only.
    regCapital: licence.captial?.replace(/万元?(人民币)?$/, ''),
    foundDate,
    licenseBeginDate: foundDate,
    licenseEndDate: toDate(licence.validPeriod),
  })
}

export const readIdCardFace: Recognition = async (imageUrl) => {
  const card = await ocrIdCare({ imageUrl, side: 'face' })
  return card ? onlyRead({ legalName: card.realName, legalCertNo: card.idCardNo, legalAddr: card.address }) : undefined
}

export const readIdCardBack: Recognition = async (imageUrl) => {
  const card = await ocrIdCare({ imageUrl, side: 'back' })
  return card ? onlyRead({ legalCertBeginDate: toDate(card.startDate), legalCertEndDate: toDate(card.endDate) }) : undefined
}

/** Banks issue this paper in many forms, so one that can't be read is no failure. */
export const readAccountPermit: Recognition = async (imageUrl) => {
  const permit = await ocrBankAccountPermit({ imageUrl })
  return onlyRead({ cardName: permit?.cardName, cardNo: permit?.cardNo, openLicenceNo: permit?.openLicenceNo })
}
