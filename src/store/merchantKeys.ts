import type { Merchant, MerchantApplication, ServedIndustry } from '@/api/merchant'
import type { Id } from '@/common/call'
import { removeStorage, setRecord } from '@/platform/storage'

/** What the forms of the receiving businesses start from. It counts only for the merchant that `merchantId` names. */
export interface EntInfo extends Pick<Merchant, 'entType' | 'entTypeName' | 'licensePic' | 'shortName' | 'industryName'>,
  Pick<Merchant, 'legalName' | 'legalNameDesensitize' | 'legalCertNo' | 'legalCertNoDesensitize'> {
  merchantId: Id
}

declare module '@/platform/storage' {
  interface StoredRecords {
    /** The industry that a new application starts with. */
    'account-management-industry': ServedIndustry
    /** The application that the form hands to the signing step. */
    'merchant-activation-data': MerchantApplication
    'ent-info': EntInfo
  }
}

export function keepEntInfo(merchant: Merchant): void {
  const { legalName, legalNameDesensitize, legalCertNo, legalCertNoDesensitize, entType, entTypeName, licensePic, shortName, industryName } = merchant
  setRecord('ent-info', {
    ...{ legalName, legalNameDesensitize, legalCertNo, legalCertNoDesensitize },
    ...{ merchantId: merchant.id, entType, entTypeName, licensePic, shortName, industryName },
  })
}

/** Identity numbers and bank data must not stay on the phone after a logout. */
export function forgetMerchants(): void {
  removeStorage('merchant-activation-data')
  removeStorage('ent-info')
}
