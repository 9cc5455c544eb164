import { call } from '@/common/call'

/** Dates are "YYYYMMDD". Each recognition answers null for a picture that it can't read. */
export interface IdCard { realName?: string, idCardNo?: string, address?: string, startDate?: string, endDate?: string }

export interface BusinessLicence {
  entName: string
  address: string
  licenceNo: string
  establishDate: string
  /** The registered capital; the back end spells it so. */
  captial: string
  /** "29991231" for a licence without an end. */
  validPeriod: string
}

export interface AccountPermit { cardName: string, cardNo: string, openLicenceNo: string }

/** Takes the picture itself, by `uploadTo`, and does not store it. */
export const ocrIdCard = call.post<void, IdCard | null>('/user/ocr/ocrIdCard')
export const ocrIdCare = call.post<{ imageUrl: string, side: 'face' | 'back' }, IdCard | null>('/user/ocr/ocrIdCare')
export const ocrBusinessLicense = call.post<{ imageUrl: string }, BusinessLicence | null>('/user/ocr/ocrBusinessLicense')
export const ocrBankAccountPermit = call.post<{ imageUrl: string }, AccountPermit | null>('/user/ocr/ocrBankAccountPermit')
