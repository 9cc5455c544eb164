import { checkIsOpenBuss, getBusinesses, PayType } from '@/api/merchantBusiness'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { findBusiness, payMethodsOf } from './businesses.ts'
import { getOwnMerchant } from './merchants.ts'

export function businessCalls(api: Api): void {
  api.answer(getBusinesses, { merchantId: read.id }, (user, { merchantId }) => {
    const merchant = getOwnMerchant(api, user, merchantId)
    return Object.values(PayType).map((payType) => {
      const business = findBusiness(api, merchant, payType)
      return { payType, id: business?.id, auditStatus: business?.auditStatus }
    })
  })

  // Whoever wants to pay asks this, so it needs no right at the payee.
  api.answer(checkIsOpenBuss, { entId: read.id, industryId: read.id }, (_, { entId, industryId }) => payMethodsOf(api, entId, industryId).length > 0)
}
