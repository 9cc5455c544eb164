/*
 * Brings the real-name verification of a merchant's payment business to a chosen stage. toFiled
 * turns the merchant's stored details into the form that the business's payment channel expects;
 * seedRealName submits it and then finishes steps one by one, all at the same moment in the past.
 */
import { PayType } from '@/api/merchantBusiness'
import { UNLIMITED } from '@/api/merchantRules'
import { alipayNames, ContactType, pickTexts, wechatNames } from '@/api/realNameRules'
import { formatPlace } from '@/common/place'
import type { Api } from '../core/api.ts'
import { daysAgo } from '../core/happened.ts'
import { unitOf } from '../merchants/realNameCalls.ts'
import { finishStep, nextStepOf, submitRealName, type Filed, type RealName } from '../merchants/realNames.ts'
import type { Business } from '../merchants/records.ts'

/** The application of a business whose contact is the legal person. */
function toFiled(api: Api, { merchantId, payType }: Business): Filed {
  // The merchant row must already exist for this business.
  const merchant = api.world.table('merchants').get(merchantId)!
  const { legalName, legalCertNo, legalAddr, contactMobileNo, licenseCode, licenseBeginDate, regName } = merchant.details
  const { provName, areaName, districtName, detailAddr } = merchant.details
  // What both channels ask for. Each branch adds its own fields and lets pickTexts choose by that
  // channel's list of names.
  const shared = { ...unitOf(api, merchant), contactType: ContactType.LEGAL, name: legalName, mobile: contactMobileNo, idCardNumber: legalCertNo }
  if (payType === PayType.WECHAT) return { payType, values: pickTexts(wechatNames, { ...shared, identificationAddress: legalAddr }) }
  // Whatever is not WeChat is filed as Alipay. Dates lose their hyphens, so 2021-03-05 is sent as
  // 20210305.
  const values = pickTexts(alipayNames, {
    ...shared,
    certNumber: licenseCode,
    certMerchantName: regName,
    certLegalPerson: legalName,
    certCompanyAddress: formatPlace([provName, areaName, districtName, detailAddr]),
    effectTime: licenseBeginDate.replaceAll('-', ''),
    expireTime: UNLIMITED,
  })
  return { payType: PayType.ALIPAY, values }
}

/** Submits the verification of a business some days ago, and does so many of its steps; all of them when left out. */
export const seedRealName = (api: Api, days: number, business: Business, steps = Infinity): RealName => daysAgo(days, () => {
  const realName = submitRealName(api, business, toFiled(api, business))
  // Stops at the requested count or when no step is left, whichever comes first: steps = 0 leaves
  // the application just submitted. The loop ends because finishStep moves the application on.
  while (realName.stepsDone < steps && nextStepOf(realName)) finishStep(api, realName)
  return realName
})
