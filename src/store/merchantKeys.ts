import { getMerchant, type Merchant, type MerchantApplication, type ServedIndustry } from '@/api/merchant'
import type { Id } from '@/common/call'
import { isSame } from '@/common/isSame'
import { getRecord, setRecord } from '@/platform/storage'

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

function toEntInfo(merchant: Merchant): EntInfo {
  const { legalName, legalNameDesensitize, legalCertNo, legalCertNoDesensitize, entType, entTypeName, licensePic, shortName, industryName } = merchant
  return {
    ...{ legalName, legalNameDesensitize, legalCertNo, legalCertNoDesensitize },
    ...{ merchantId: merchant.id, entType, entTypeName, licensePic, shortName, industryName },
  }
}

export const keepEntInfo = (merchant: Merchant): void => setRecord('ent-info', toEntInfo(merchant))

/** The stored record may be that of another merchant, whose legal person must not sign for this one. */
export async function loadEntInfo(merchantId: Id): Promise<EntInfo> {
  const stored = getRecord('ent-info')
  return stored.merchantId && isSame(stored.merchantId, merchantId) ? stored as EntInfo : toEntInfo(await getMerchant({ id: merchantId }))
}
