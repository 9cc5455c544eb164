import { getMerchant, type Merchant } from '@/api/merchant'
import type { Id } from '@/common/call'

/** What the forms of the receiving businesses start from. */
export type EntInfo = Pick<Merchant, 'entType' | 'entTypeName' | 'licensePic' | 'shortName' | 'legalName' | 'legalNameDesensitize' | 'legalCertNo' | 'legalCertNoDesensitize'>

/** It is loaded anew for each form, since a legal person who has been replaced meanwhile can't sign. */
export async function loadEntInfo(merchantId: Id): Promise<EntInfo> {
  const { entType, entTypeName, licensePic, shortName, ...merchant } = await getMerchant({ id: merchantId })
  const { legalName, legalNameDesensitize, legalCertNo, legalCertNoDesensitize } = merchant
  return { entType, entTypeName, licensePic, shortName, legalName, legalNameDesensitize, legalCertNo, legalCertNoDesensitize }
}
