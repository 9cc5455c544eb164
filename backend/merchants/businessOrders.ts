/*
 * Turns an order into the details that are stored with a business, then hands it on to start the
 * review. The caller supplies choices such as codes, pictures and a short name; names and fees are
 * filled in from the backend's own tables. Whatever a rule finds wrong is thrown as a `Refusal`.
 * Details and signatory are checked before `applyForBusiness` runs, so a faulty order adds no
 * business.
 */
import { findAlipayBusinessFault, findBusinessSignatoryFault, findCategoryPath, findEBankFault, findWechatBusinessFault, needsWxCategory } from '@/api/receivingRules'
import { PayType, type BusinessDetails, type BusinessOrder, type OnlinePayInfo, type WxPayInfo } from '@/api/merchantBusiness'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { applyForBusiness } from './businesses.ts'
import { wxCategories } from './categories.ts'
import { authenticationOf } from './merchants.ts'
import { merchantBusinessTypes, onlineBusinessTypes, payConfig } from './payTerms.ts'
import type { Business, MerchantRow } from './records.ts'
import { whyNotLegalPerson } from './review.ts'

export type Order = Omit<BusinessOrder, 'merchantId' | 'industryId'>

/**
 * Takes the result of a check, where undefined means that no fault was found.
 */
function refuseIf(fault: string | undefined) {
  if (fault) throw new Refusal(fault)
}

function toOnlinePayInfo(chosen: Order['onlinePayInfo']): OnlinePayInfo {
  // A code that is missing or not in the table leaves its fields blank instead of failing here;
  // the rule below judges the finished record.
  const merchantType = merchantBusinessTypes.find(({ dictCode }) => dictCode === chosen?.merBusType)
  const onlineType = onlineBusinessTypes.find(({ mccCode }) => mccCode === chosen?.onlineBusiType)
  // Pictures are matched by file code, and the first wins if a code comes twice. The list follows
  // the files of the chosen type: others that were sent are dropped, and a missing one stays
  // without a path.
  const pictureOf = (code: string) => chosen?.mccfile.find(({ fileCode }) => fileCode === code)?.filePath
  const info = {
    merBusType: merchantType?.dictCode ?? '',
    merBusName: merchantType?.dictValue ?? '',
    onlineBusiType: onlineType?.mccCode ?? '',
    onlineBusiName: onlineType?.mccName ?? '',
    mccfile: onlineType?.mccfile?.map(file => ({ ...file, filePath: pictureOf(file.fileCode) })) ?? [],
    settleServiceRate: payConfig.wyPersonPayServiceRate,
    settleServiceFee: payConfig.wyEntPayServiceRate,
  }
  refuseIf(findEBankFault(info))
  return info
}

/**
 * The default stands in for an order without this part, so that it meets the rule's message
 * instead of a type error.
 */
function toWxPayInfo(entType: WxPayInfo['entType'], { shortName, mcc } = { shortName: '', mcc: '' }): WxPayInfo {
  // An enterprise type that needs no category gets an empty path, and a code sent along is
  // dropped. Otherwise code 7311 leads to 商业服务, 企业服务 and 广告与会展.
  const [first, second, third] = needsWxCategory(entType) ? findCategoryPath(wxCategories, mcc) : []
  const info = { shortName, entType, mcc: third?.mcc ?? '', mccName: third?.mccName ?? '', oneName: first?.mccName, twoName: second?.mccName }
  refuseIf(findWechatBusinessFault(info))
  return info
}

function toAliPayInfo({ shortName } = { shortName: '' }) {
  refuseIf(findAlipayBusinessFault(shortName))
  return { shortName: shortName.trim() }
}

/**
 * Split has no details of its own, so the result is undefined for it.
 */
function toDetails(api: Api, merchant: MerchantRow, order: Order): BusinessDetails | undefined {
  if (order.payType === PayType.E_BANK) return { onlinePayInfo: toOnlinePayInfo(order.onlinePayInfo) }
  if (order.payType === PayType.WECHAT) return { wxPayInfo: toWxPayInfo(authenticationOf(api, merchant.entId).entType, order.wxPayInfo) }
  if (order.payType === PayType.ALIPAY) return { aliPayInfo: toAliPayInfo(order.aliPayInfo) }
}

/** Checks an order and hands it to the provider. */
export function fileOrder(api: Api, merchant: MerchantRow, order: Order): Business {
  const details = toDetails(api, merchant, order)
  // The signatory is checked by himself first, then against the legal person in the merchant's
  // details.
  refuseIf(findBusinessSignatoryFault(order.signUserInfo) ?? whyNotLegalPerson(merchant.details, order.signUserInfo))
  // Whether the merchant is open is checked in here, so faults in the order are reported before
  // that.
  return applyForBusiness(api, merchant, order.payType, order.signUserInfo, details)
}
