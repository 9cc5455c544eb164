/*
 * Answers the calls that read and submit the real-name verification of a WeChat or Alipay
 * business. Each call first finds the caller's business and checks its kind. A submission then
 * merges the caller's input with what the merchant's record fixes, checks the result and hands it
 * to submitRealName; a reading joins the filed values with a state worked out from the steps done.
 * The two kinds differ in their fields, their date formats and the form of their code.
 */
import type { FastifyRequest } from 'fastify'
import qrcode from 'qrcode'
import { z } from 'zod'
import { entTypeName } from '@/api/authentication'
import { PayType } from '@/api/merchantBusiness'
import { UNLIMITED } from '@/api/merchantRules'
import { getAlipayRealName, getWechatRealName, submitAlipayRealName, submitWechatRealName } from '@/api/realName'
import { agentNames, ContactType, findAlipayRealNameFault, findPeriodFault, findWechatRealNameFault, hasAgent, pickTexts } from '@/api/realNameRules'
import { maskName, maskNumber } from '@/common/mask'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { toAddress } from '../platform/files.ts'
import type { User } from '../users/records.ts'
import { getOwnBusiness } from './businesses.ts'
import { authenticationOf } from './merchants.ts'
import { findRealName, nextStepOf, stateOf, submitRealName, subMerchantNoOf, type Filed, type RealName } from './realNames.ts'
import { VERIFIER } from './realNameVerifier.ts'
import type { MerchantRow } from './records.ts'

/**
 * Absent texts become '', so the fault finders get a string and can name the field that is
 * missing.
 */
const text = (maxLength: number) => read.optional(read.text(maxLength), '')
const picture = read.optional(read.url, '')
/**
 * An end may also be the UNLIMITED word in place of a date.
 */
const endOf = (date: z.ZodType<string>) => read.optional(date.or(read.oneOf([UNLIMITED])), '')
/**
 * Checks the shape alone: 20200518 fits, 2020-05-18 doesn't.
 */
const eightDigits = z.string().regex(/^\d{8}$/)

/** What the merchant's own record says is not read from the caller. A business has one application, so its id isn't needed either. */
const shared = {
  businessId: read.id,
  companyProveCopy: picture,
  contactType: read.oneOf(ContactType),
  name: text(50),
  mobile: text(13),
  idCardNumber: text(18),
}
/**
 * Periods are read as times here, but as eight digits for Alipay.
 */
const wechatInput = {
  ...shared,
  identificationAddress: text(200),
  authorizationLetterUrl: picture,
  identificationFrontUrl: picture,
  identificationBackUrl: picture,
  contactPeriodBegin: read.optional(read.time, ''),
  contactPeriodEnd: endOf(read.time),
}
const alipayInput = {
  ...shared,
  certMerchantName: text(128),
  certCompanyAddress: text(300),
  effectTime: read.optional(eightDigits, ''),
  expireTime: endOf(eightDigits),
}

/** The values that the merchant fixes for both applications. */
export function unitOf(api: Api, { entId, details }: MerchantRow) {
  // The record holds the type in another form than the application, hence the conversion to text.
  const { entType } = authenticationOf(api, entId)
  return { entType: String(entType), entTypeName: entTypeName(entType), licensePic: details.licensePic }
}

/** Each step has a code of its own. It leads to /dev/, where the contact is played. */
function codeTextOf(request: FastifyRequest, realName: RealName): string | undefined {
  // No code before the review is passed, after a rejection or cancellation, or once all steps are
  // done. A frozen verification keeps its code, even if no step is left.
  if (!subMerchantNoOf(realName) || !(nextStepOf(realName) || realName.halt)) return undefined
  // With id 12 and one step done, the step is 12-1, and after the next one 12-2, so the code
  // changes with progress.
  return toAddress(request, `/dev/?${new URLSearchParams({ party: VERIFIER, step: `${realName.id}-${realName.stepsDone}` })}`)
}

export function realNameCalls(api: Api): void {
  // The realName is undefined as long as nothing was submitted for the business.
  function getOwn(user: User, businessId: number, payType: Filed['payType']) {
    const own = getOwnBusiness(api, user, businessId)
    // A business of another kind is treated as if it didn't exist, so its id can't be used with
    // the wrong form.
    if (own.business.payType !== payType) throw new Refusal('业务不存在')
    return { ...own, realName: findRealName(api, own.business) }
  }

  const toStanding = (realName: RealName) => ({
    id: realName.id,
    auditStatus: stateOf(realName),
    applyReason: realName.halt?.reason ?? '',
    contactNameDesensitize: maskName(realName.filed.values.name),
  })

  api.answer(getWechatRealName, { businessId: read.id }, async (user, { businessId }, request) => {
    const { merchant, realName } = getOwn(user, businessId, PayType.WECHAT)
    // Null tells the form that nothing was filed. Comparing the kind again also narrows the type
    // of the values.
    if (realName?.filed.payType !== PayType.WECHAT) return null
    const { values } = realName.filed
    const codeText = codeTextOf(request, realName)
    const subMerchantNo = subMerchantNoOf(realName)
    // WeChat's auditStatus is PASSED both before and after the last step: with three steps done
    // authorizeStat is 0, with four it is 1. The qrCode is a finished image in base64, whereas
    // Alipay's is the bare text.
    return {
      ...values,
      ...toStanding(realName),
      authorizeStat: nextStepOf(realName) ? 0 as const : 1 as const,
      shortName: merchant.details.shortName,
      smid: subMerchantNo ? [subMerchantNo] : [],
      mobileDesensitize: maskNumber(values.mobile),
      idCardNumberDesensitize: maskNumber(values.idCardNumber),
      qrCode: codeText && (await qrcode.toBuffer(codeText, { margin: 1, scale: 12 })).toString('base64'),
    }
  })

  api.answer(getAlipayRealName, { businessId: read.id }, (user, { businessId }, request) => {
    const { merchant, realName } = getOwn(user, businessId, PayType.ALIPAY)
    if (realName?.filed.payType !== PayType.ALIPAY) return null
    // The filed values come after those of the merchant and win, so the reader sees what was
    // submitted even if the merchant has changed since.
    return {
      ...unitOf(api, merchant),
      ...realName.filed.values,
      ...toStanding(realName),
      smid: subMerchantNoOf(realName),
      qrCode: codeTextOf(request, realName),
    }
  })

  api.answer(submitWechatRealName, wechatInput, (user, { businessId, ...given }) => {
    const { business, merchant } = getOwn(user, businessId, PayType.WECHAT)
    // The form keeps an agent's documents when the contact changes, but they must not be filed for the legal person.
    const ofLegalPerson = { ...pickTexts(agentNames, {}), name: merchant.details.legalName }
    // Later spreads win, so the merchant's values replace anything sent under the same name. With
    // an agent the last spread is false and adds nothing.
    const values = { ...given, ...unitOf(api, merchant), ...!hasAgent(given) && ofLegalPerson }
    const fault = findWechatRealNameFault(values)
    if (fault) throw new Refusal(fault)
    // Whether the business has passed and may be filed again is checked in there, after the form's
    // own faults.
    submitRealName(api, business, { payType: PayType.WECHAT, values })
  })

  api.answer(submitAlipayRealName, alipayInput, (user, { businessId, ...given }) => {
    const { business, merchant } = getOwn(user, businessId, PayType.ALIPAY)
    const { licenseCode, legalName, contactName } = merchant.details
    // Even an agent's name isn't taken from the caller here: it is the merchant's contactName.
    const values = { ...given, ...unitOf(api, merchant), certNumber: licenseCode, certLegalPerson: legalName, name: hasAgent(given) ? contactName : legalName }
    // The period is looked at only when the form has no other fault.
    const fault = findAlipayRealNameFault(values) ?? findPeriodFault(values.effectTime, values.expireTime)
    if (fault) throw new Refusal(fault)
    submitRealName(api, business, { payType: PayType.ALIPAY, values })
  })
}
