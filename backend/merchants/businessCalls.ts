/*
 * Answers the calls about a merchant's payment businesses: listing them, reading one, ordering
 * one, and asking whether an enterprise can be paid at all. The readers settle the shape of the
 * input, while the rules for the content of an order are left to `fileOrder`. The first three
 * calls go through `getOwnMerchant` or `getOwnBusiness` with the asking user before they answer.
 */
import { checkIsOpenBuss, getBusiness, getBusinesses, orderBusiness, PayType } from '@/api/merchantBusiness'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { findBusiness, getOwnBusiness, payMethodsOf } from './businesses.ts'
import { fileOrder } from './businessOrders.ts'
import { signatory } from './merchantCalls.ts'
import { getOwnMerchant } from './merchants.ts'
import { maskSignatory } from './review.ts'

const code = read.optional(read.text(20), '')
const shortName = read.text(64)

/**
 * Large payment is missing from the accepted types because it is opened together with the merchant
 * and can't be ordered.
 */
const order = {
  id: read.optional(read.id),
  merchantId: read.id,
  industryId: read.id,
  payType: read.oneOf([PayType.E_BANK, PayType.WECHAT, PayType.ALIPAY, PayType.SPLIT]),
  signUserInfo: signatory,
  onlinePayInfo: read.optional(read.object({
    merBusType: code,
    onlineBusiType: code,
    mccfile: read.list(read.object({ fileCode: code, filePath: read.optional(read.url) })),
  })),
  wxPayInfo: read.optional(read.object({ shortName, mcc: code })),
  aliPayInfo: read.optional(read.object({ shortName })),
}

export function businessCalls(api: Api): void {
  api.answer(getBusinesses, { merchantId: read.id }, (user, { merchantId }) => {
    const merchant = getOwnMerchant(api, user, merchantId)
    // Each payment type gets an entry. For one that wasn't applied for, `id` and `auditStatus` are
    // undefined.
    return Object.values(PayType).map((payType) => {
      const business = findBusiness(api, merchant, payType)
      return { payType, id: business?.id, auditStatus: business?.auditStatus }
    })
  })

  api.answer(getBusiness, { id: read.id }, (user, { id }) => {
    // The same stored reason goes out as `refuseReason` for Alipay and as `applyReason` for the
    // others. The masked fields are spread last so that they replace the full ones; a business
    // without a signatory, such as large payment, has none to mask.
    const { business: { payType, auditStatus, reason, details, signatory }, merchant } = getOwnBusiness(api, user, id)
    return {
      ...{ id, payType, auditStatus, merchantId: merchant.id, industryId: merchant.industryId },
      ...payType === PayType.ALIPAY ? { refuseReason: reason } : { applyReason: reason },
      ...details,
      signUserInfo: signatory && { ...signatory, ...maskSignatory(signatory) },
    }
  })

  api.answer(orderBusiness, order, (user, input) => {
    const merchant = getOwnMerchant(api, user, input.merchantId)
    if (input.industryId !== merchant.industryId) throw new Refusal('商户未在该产业开通')
    // The id has to match what is stored, and on a first order both are undefined. If business 7
    // exists, an order without an id counts as a duplicate, and one with id 9 names a business
    // that doesn't exist.
    if (input.id !== findBusiness(api, merchant, input.payType)?.id) throw new Refusal(input.id ? '业务不存在' : '该业务已申请，请勿重复提交')
    return fileOrder(api, merchant, input).id
  })

  // Whoever wants to pay asks this, so it needs no right at the payee.
  api.answer(checkIsOpenBuss, { entId: read.id, industryId: read.id }, (_, { entId, industryId }) => payMethodsOf(api, entId, industryId).length > 0)
}
