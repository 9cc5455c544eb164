/*
 * Seeds the merchants of two enterprises, with their changes and payment businesses, by running
 * the ordinary filing, signing and deciding functions at past times. A filing joins fixed
 * particulars with the enterprise's authentication, so both enterprises must be authenticated
 * first. The merchant row that an application returns is then the input for its changes and
 * businesses. Each enterprise files once for each of the three industries, with a different
 * outcome each time, and its energy merchant is the one that gets businesses and changes.
 */
import { AuditStatus, SignatoryType, type MerchantOrderResult, type MerchantSignatory } from '@/api/merchant'
import { PayType } from '@/api/merchantBusiness'
import { emptyDetails, UNLIMITED, type MerchantDetails } from '@/api/merchantRules'
import { samplePath, samples } from '../authentication/samples.ts'
import type { Api } from '../core/api.ts'
import { daysAgo } from '../core/happened.ts'
import { changesOf, decideApplication, decideChange, requestChange, saveDraft, submitApplication, type Filing } from '../merchants/applications.ts'
import { decideBusiness } from '../merchants/businesses.ts'
import { fileOrder, type Order } from '../merchants/businessOrders.ts'
import { authenticationOf } from '../merchants/merchants.ts'
import type { MerchantRow } from '../merchants/records.ts'
import { sign } from '../merchants/review.ts'
import type { Demo } from './index.ts'
import { seedHelp } from './merchantHelp.ts'
import { seedRealName } from './realNames.ts'

const picture = (name: string) => `/static/sample/merchant-${name}.png`

/**
 * What the enterprise's authentication does not supply. The account name, account number and
 * licence number come from the spread permit sample, whose picture is used as well, so that form
 * and picture agree.
 */
const qimingParticulars = {
  legalCertFrontPic: samplePath('id-gu'),
  legalAddr: samples['id-gu'].fields.address,
  regCapital: '5000.00',
  mcc: '1731',
  mccName: '电气工程',
  contactName: '周雅宁',
  contactMobileNo: '13800000002',
  contactEmail: 'finance@qiming.example',
  loginName: 'qiming_admin',
  ...samples['permit-qiming'].fields,
  regAcctPic: samplePath('permit-qiming'),
  bankCode: '03080000',
  branchCode: '308290000011',
}

/**
 * Typed after the first enterprise, so a field added there has to be given here too. The account
 * fields are written out because no permit sample is spread in.
 */
const hengyueParticulars: typeof qimingParticulars = {
  legalCertFrontPic: samplePath('id-wang'),
  legalAddr: samples['id-wang'].fields.address,
  regCapital: '3000.00',
  mcc: '5065',
  mccName: '电气零件和设备批发',
  contactName: '王启明',
  contactMobileNo: '13800000004',
  contactEmail: 'finance@hengyue.example',
  loginName: 'hengyue_admin',
  cardName: '苏州恒岳电气有限公司',
  cardNo: '9900320506000937',
  openLicenceNo: 'J9900032050602',
  regAcctPic: picture('permit'),
  bankCode: '01050000',
  branchCode: '105305000021',
}

/** The application of an enterprise that is registered, works and banks in one place. */
function toFiling(api: Api, entId: number, industryId: number, particulars: typeof qimingParticulars & { shortName: string }): Filing {
  // The region fields are taken out by name because they are used several times below under other
  // names; auth keeps the rest.
  const { provinceCode, provinceName, cityCode, cityName, areaCode, areaName, ...auth } = authenticationOf(api, entId)
  // The names shift by one level here: in the details, "area" is the city and "district" is the
  // county, so regAreaId takes cityCode and regDistrictId takes areaCode. The bank's region stops
  // at the city. Groups further down win over the particulars if a key occurs in both.
  const details: MerchantDetails = {
    ...particulars,
    ...{ licensePic: auth.licenceFileUrl, regName: auth.entName, licenseCode: auth.licenceNo, regDetail: auth.licenceAddress },
    ...{ foundDate: '2018-04-16', licenseBeginDate: '2018-04-16', licenseEndDate: UNLIMITED },
    ...{ regProvId: provinceCode, regProvName: provinceName, regAreaId: cityCode, regAreaName: cityName, regDistrictId: areaCode, regDistrictName: areaName },
    ...{ provId: provinceCode, provName: provinceName, areaId: cityCode, areaName: cityName, districtId: areaCode, districtName: areaName },
    ...{ bankProvId: provinceCode, bankProvName: provinceName, bankAreaId: cityCode, bankAreaName: cityName },
    ...{ storeHeaderPic: picture('front'), storeIndoorPic: picture('office'), storeCashierDeskPic: picture('reception') },
    ...{ legalName: auth.legalRealName, legalCertNo: auth.legalCertNo, legalCertBackPic: samplePath('id-back') },
    ...{ legalCertBeginDate: '2020-05-18', legalCertEndDate: '2040-05-18', detailAddr: auth.licenceAddress, busiType: 1, smsSendFlag: 'A' },
  }
  return { entId, industryId, details }
}

/**
 * Name and certificate number are the legal person's, but the mobile number is that of the
 * merchant's contact.
 */
const legalPersonOf = ({ details }: MerchantRow): MerchantSignatory =>
  ({ type: SignatoryType.LEGAL, name: details.legalName, certNo: details.legalCertNo, mobileNo: details.contactMobileNo })

/** Holds the part of every kind; the business keeps that of its own. */
export const sampleOrder = (merchant: MerchantRow, payType: PayType): Order => ({
  payType,
  signUserInfo: legalPersonOf(merchant),
  onlinePayInfo: {
    merBusType: '01',
    onlineBusiType: 'GOODS',
    mccfile: [{ fileCode: 'PREMISES', filePath: picture('office') }, { fileCode: 'INVOICE', filePath: '/static/sample/invoice.png' }],
  },
  wxPayInfo: { shortName: merchant.details.shortName, mcc: '' },
  aliPayInfo: { shortName: merchant.details.shortName },
})

/**
 * Submitting reports a refusal in its result instead of throwing. Turning that into an error stops
 * the seeding with the message, rather than leaving later steps without a row.
 */
function idOf(result: MerchantOrderResult) {
  if (!result.success) throw new Error(result.errorMsg)
  return result.id
}

/** Each step is submitted some days ago and, if it has an outcome, decided a day later. */
function stepsOf(api: Api) {
  return {
    // Without an outcome the application stays undecided. With one, apply(190, …) submits 190 days
    // ago and decides 189 days ago, so a decided application needs at least one day.
    apply(days: number, filing: Filing, outcome?: AuditStatus, reason?: string) {
      // The submission returns only an id, so the row is fetched again for the later steps.
      const merchant = api.world.table('merchants').get(idOf(daysAgo(days, () => submitApplication(api, filing))))!
      if (outcome) daysAgo(days - 1, () => decideApplication(api, merchant, outcome, reason))
      return merchant
    },
    // Files a change for a merchant that already exists, with the legal person as signatory.
    change(days: number, merchant: MerchantRow, changed: Partial<MerchantDetails>, outcome?: AuditStatus, reason?: string) {
      // The request carries the complete details, the current ones overlaid with the changed
      // fields, not just the difference.
      idOf(daysAgo(days, () => requestChange(api, merchant, { ...merchant.details, ...changed }, legalPersonOf(merchant))))
      // Takes the last change in the list as the one just filed.
      const change = changesOf(api, merchant).at(-1)!
      // Signing comes before the decision. Only a refused signature skips it; a change without an
      // outcome is signed too and then waits.
      if (outcome !== AuditStatus.SIGNING_REFUSED) sign(api, change)
      if (outcome) daysAgo(days - 1, () => decideChange(api, change, outcome, reason))
      return change
    },
    // Works like a change, but fileOrder hands back the business itself, so there is no result to
    // unwrap, and signing is never skipped.
    openBusiness(days: number, merchant: MerchantRow, payType: PayType, outcome?: AuditStatus, reason?: string) {
      const business = daysAgo(days, () => fileOrder(api, merchant, sampleOrder(merchant, payType)))
      sign(api, business)
      if (outcome) daysAgo(days - 1, () => decideBusiness(api, business, outcome, reason))
      return business
    },
  }
}

/** 恒岳电气 can be paid in every way; 启明储能 is still setting its merchants up. */
export function seedMerchants(api: Api, { spaces, platform }: Demo) {
  const { energy, manufacturing, culture } = platform.industries
  const { apply, change, openBusiness } = stepsOf(api)
  const ofQiming = (industryId: number, shortName: string) => toFiling(api, spaces.qiming.node.id, industryId, { ...qimingParticulars, shortName })
  const ofHengyue = (industryId: number, shortName: string) => toFiling(api, spaces.hengyue.node.id, industryId, { ...hengyueParticulars, shortName })

  // Runs in no order of time: this one was filed 9 days ago, the next 1 day ago and the one after
  // that 190 days ago. Rows are therefore not added by date.
  const failed = apply(9, ofHengyue(culture.id, '恒岳展陈'), AuditStatus.FAILED, '结算账户验证失败，请核对联行号后重新提交')
  const underReview = apply(1, ofHengyue(manufacturing.id, '恒岳智造'))
  const hengyue = apply(190, ofHengyue(energy.id, '恒岳电气'), AuditStatus.PASSED)
  for (const payType of [PayType.E_BANK, PayType.SPLIT]) openBusiness(186, hengyue, payType, AuditStatus.PASSED)
  // Filed 184 days ago and passed on day 183, so the real-name step on day 182 comes after the
  // approval. The two other ways to pay, above, get no such step.
  for (const payType of [PayType.WECHAT, PayType.ALIPAY]) seedRealName(api, 182, openBusiness(184, hengyue, payType, AuditStatus.PASSED))
  const pendingChange = change(2, hengyue, { contactEmail: 'pay@hengyue.example' })

  // Builds a whole filing just to read the enterprise's id, registered name and licence number;
  // the empty short name is not used.
  const { entId, details: { regName, licenseCode } } = ofQiming(culture.id, '')
  // Starts from empty details so that the draft looks half filled, with three fields set. It is
  // saved at the time of seeding, not at a past time.
  const draft = saveDraft(api, { entId, industryId: culture.id, details: { ...emptyDetails(), regName, licenseCode, shortName: '启明科普馆' } })
  const rejected = apply(4, ofQiming(manufacturing.id, '启明智造'), AuditStatus.REJECTED, '法人身份证照片不清晰，请重新上传')
  // Filed 120 days ago and passed on day 119, which leaves room for everything below; the earliest
  // business follows on day 115.
  const qiming = apply(120, ofQiming(energy.id, '启明储能'), AuditStatus.PASSED)
  openBusiness(115, qiming, PayType.E_BANK, AuditStatus.PASSED)
  openBusiness(1, qiming, PayType.WECHAT)
  openBusiness(6, qiming, PayType.SPLIT, AuditStatus.FAILED, '签约人手机号实名校验未通过，请核对后重新提交')
  seedRealName(api, 2, openBusiness(5, qiming, PayType.ALIPAY, AuditStatus.PASSED), 1)
  // The changes run from old to new, 40 and then 21 days ago, because each starts from the
  // merchant's details as they are at that moment.
  change(40, qiming, { contactName: '顾明远' }, AuditStatus.SIGNING_REFUSED, '签约人拒绝签署电子协议')
  const passedChange = change(21, qiming, { detailAddr: '海洋一路 333 号 A 座 12 层', cardNo: '9900123456780902' }, AuditStatus.PASSED)

  return { hengyue, qiming, draft, rejected, underReview, failed, pendingChange, passedChange, helpArticles: seedHelp(api) }
}
