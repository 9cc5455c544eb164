/*
 * Fills the demo world with merchants of two enterprises at different stages: draft, under review,
 * failed, rejected and open, some with changes or businesses of their own. Apart from the
 * `isVerified` flag, it writes no merchant rows itself but calls the functions for filing, signing
 * and deciding. `toFiling` completes the sample details from the world, `stepsOf` sets submission
 * and decision in the past, and `seedMerchants` strings these together. The enterprises' nodes and
 * authentications have to exist beforehand.
 */
import { AuditStatus, SignatoryType, type MerchantOrderResult, type Signatory } from '@/api/merchant'
import { PayType } from '@/api/merchantBusiness'
import { emptyDetails, UNLIMITED, type MerchantDetails } from '@/api/merchantRules'
import type { Api } from '../core/api.ts'
import type { Demo } from '../core/area.ts'
import { happened } from '../core/happened.ts'
import { changesOf, decideApplication, decideChange, requestChange, saveDraft, submitApplication, type Filing } from './applications.ts'
import { applyForBusiness, decideBusiness } from './businesses.ts'
import { authenticationOf } from './merchants.ts'
import type { MerchantRow } from './records.ts'
import { sign } from './review.ts'
import { seedHelp } from './seedHelp.ts'

/**
 * `happened` counts in hours, so 4 days are passed on as 96. The result of `what` comes back,
 * which lets the steps below go on with the id or row.
 */
const daysAgo = <Result>(days: number, what: () => Result) => happened(24 * days, what)
const picture = (name: string) => `/static/sample/merchant-${name}.png`

const shared = {
  licensePic: picture('licence'),
  storeHeaderPic: picture('front'),
  storeIndoorPic: picture('office'),
  storeCashierDeskPic: picture('reception'),
  legalCertFrontPic: picture('id-face'),
  legalCertBackPic: picture('id-back'),
  regAcctPic: picture('permit'),
  licenseEndDate: UNLIMITED,
  legalCertBeginDate: '2019-04-08',
  legalCertEndDate: '2039-04-08',
  busiType: 1,
  smsSendFlag: 'A',
} as const

/** An enterprise that is registered, works and banks in one place. */
function placedAt(address: string, [provId, provName, areaId, areaName, districtId, districtName]: [string, string, string, string, string, string]) {
  // One tuple fills three groups of fields: the place of work, the `reg` ones and the `bank` ones.
  // The bank's group has no district.
  return {
    ...{ provId, provName, areaId, areaName, districtId, districtName, detailAddr: address, regDetail: address },
    ...{ regProvId: provId, regProvName: provName, regAreaId: areaId, regAreaName: areaName, regDistrictId: districtId, regDistrictName: districtName },
    ...{ bankProvId: provId, bankProvName: provName, bankAreaId: areaId, bankAreaName: areaName },
  }
}

/**
 * The three omitted fields are filled in by `toFiling` from the enterprise itself, so a sample
 * can't contradict the name or licence number that the world holds.
 */
type Particulars = Omit<MerchantDetails, 'licenseCode' | 'regName' | 'cardName'>

const qimingDetails: Particulars = {
  ...shared,
  ...placedAt('环湖西二路 888 号 3 幢 5 层', ['310000', '上海市', '310100', '上海市', '310115', '浦东新区']),
  ...{ foundDate: '2018-06-12', licenseBeginDate: '2018-06-12', regCapital: '3000.00', mcc: '1731', mccName: '电气工程' },
  ...{ legalName: '顾明远', legalCertNo: '310115198203150011', legalAddr: '上海市浦东新区芳甸路 66 弄 8 号' },
  ...{ shortName: '启明储能', contactName: '周雅宁', contactMobileNo: '13800000002', contactEmail: 'finance@qiming.example', loginName: 'qiming_admin' },
  ...{ cardNo: '121900000000010801', openLicenceNo: 'J2900000000101', bankCode: '03080000', branchCode: '308290000011' },
}

/**
 * Two more names are left out here because `ofHengyue` takes them from the demo users. The
 * compiler then insists that they are supplied before the details reach `toFiling`.
 */
const hengyueDetails: Omit<Particulars, 'legalName' | 'contactName'> = {
  ...shared,
  ...placedAt('枫桥街道华山路 158 号', ['320000', '江苏省', '320500', '苏州市', '320505', '虎丘区']),
  ...{ foundDate: '2011-09-20', licenseBeginDate: '2011-09-20', regCapital: '5200.00', mcc: '5065', mccName: '电气零件和设备批发' },
  ...{ legalCertNo: '320505197611080014', legalAddr: '江苏省苏州市虎丘区竹园路 21 号' },
  ...{ shortName: '恒岳电气', contactMobileNo: '13800000003', contactEmail: 'finance@hengyue.example', loginName: 'hengyue_admin' },
  ...{ cardNo: '32250000000000000937', openLicenceNo: 'J3050000000202', bankCode: '01050000', branchCode: '105305000021' },
}

/**
 * The node's name serves both as the registered name and as the holder of the bank account. The
 * three derived fields come after the spread and so win over anything in `particulars`. An `entId`
 * without a node fails here.
 */
function toFiling(api: Api, entId: number, industryId: number, particulars: Particulars): Filing {
  const { name } = api.world.table('nodes').get(entId)!
  return { entId, industryId, details: { ...particulars, regName: name, cardName: name, licenseCode: authenticationOf(api, entId).licenceNo } }
}

/**
 * Name and certificate number are copied from the merchant's own details, which is exactly what
 * `whyNotLegalPerson` compares for this type. The phone number is the contact's.
 */
const legalPersonOf = ({ details }: MerchantRow): Signatory =>
  ({ type: SignatoryType.LEGAL, name: details.legalName, certNo: details.legalCertNo, mobileNo: details.contactMobileNo })

/**
 * A filing that is turned down stops the seeding with its message, instead of leaving later steps
 * without an id.
 */
function idOf(result: MerchantOrderResult) {
  if (!result.success) throw new Error(result.errorMsg)
  return result.id
}

/** Each step is submitted some days ago and, if it has an outcome, decided a day later. */
function stepsOf(api: Api) {
  return {
    apply(days: number, filing: Filing, outcome?: AuditStatus, reason?: string) {
      // Submitting yields an id, so the stored row is fetched by it; the decision and the caller
      // then work on that same row.
      const merchant = api.world.table('merchants').get(idOf(daysAgo(days, () => submitApplication(api, filing))))!
      // Submitted 9 days ago means decided 8 days ago. Without an outcome the merchant is left
      // waiting for its decision.
      if (outcome) daysAgo(days - 1, () => decideApplication(api, merchant, outcome, reason))
      return merchant
    },
    change(days: number, merchant: MerchantRow, changed: Partial<MerchantDetails>, outcome?: AuditStatus, reason?: string) {
      // The change carries full details, with the changed fields laid over the merchant's present
      // ones.
      idOf(daysAgo(days, () => requestChange(api, merchant, { ...merchant.details, ...changed }, legalPersonOf(merchant))))
      // The last entry of the merchant's changes is taken to be the one just requested, so nothing
      // may request another in between.
      const change = changesOf(api, merchant).at(-1)!
      // A refused signing must leave the change unsigned. In the other cases, also with no outcome
      // yet, signing comes before the decision and clears the signing deadline, which would
      // otherwise still be running for a pending change.
      if (outcome !== AuditStatus.SIGNING_REFUSED) sign(api, change)
      if (outcome) daysAgo(days - 1, () => decideChange(api, change, outcome, reason))
      return change
    },
    openBusiness(days: number, merchant: MerchantRow, payType: PayType, outcome?: AuditStatus, reason?: string) {
      const business = daysAgo(days, () => applyForBusiness(api, merchant, payType, legalPersonOf(merchant)))
      // Signed in each case, so a business without an outcome waits for the provider and no longer
      // for the signatory.
      sign(api, business)
      if (outcome) daysAgo(days - 1, () => decideBusiness(api, business, outcome, reason))
      return business
    },
  }
}

/** 恒岳电气 can be paid in every way; 启明储能 is still setting its merchants up. */
export function seedMerchants(api: Api, { spaces, platform, users }: Demo) {
  const { energy, manufacturing, culture } = platform.industries
  const { apply, change, openBusiness } = stepsOf(api)
  // `shortName` stands after the spread to replace the sample's own, as one enterprise files a
  // merchant per industry and each needs a name to tell it apart.
  const ofQiming = (industryId: number, shortName: string) => toFiling(api, spaces.qiming.node.id, industryId, { ...qimingDetails, shortName })
  const ofHengyue = (industryId: number, shortName: string) =>
    toFiling(api, spaces.hengyue.node.id, industryId, { ...hengyueDetails, shortName, legalName: users.wang.realName, contactName: users.lin.realName })

  const failed = apply(9, ofHengyue(culture.id, '恒岳展陈'), AuditStatus.FAILED, '结算账户验证失败，请核对联行号后重新提交')
  const underReview = apply(1, ofHengyue(manufacturing.id, '恒岳智造'))
  const hengyue = apply(190, ofHengyue(energy.id, '恒岳电气'), AuditStatus.PASSED)
  // The day counts keep the order of events: filed 190 days ago, the merchant passed at 189, and
  // these businesses follow at 186 and pass at 185.
  for (const payType of [PayType.E_BANK, PayType.SPLIT]) openBusiness(186, hengyue, payType, AuditStatus.PASSED)
  // The provider's pass doesn't cover the identity check by WeChat or Alipay, so the flag is set
  // on the returned business.
  for (const payType of [PayType.WECHAT, PayType.ALIPAY]) openBusiness(184, hengyue, payType, AuditStatus.PASSED).isVerified = true
  // No outcome is given: the change is signed but undecided, and shows an open merchant with a
  // change under way.
  const pendingChange = change(2, hengyue, { contactEmail: 'pay@hengyue.example' })

  // Built just to obtain the registered name and licence number; the rest of this filing is
  // dropped, and the draft gets its own short name below.
  const { entId, details: { regName, licenseCode } } = ofQiming(culture.id, '')
  // The empty details come first so that the three known fields overwrite their blanks. The draft
  // isn't submitted and has no date in the past.
  const draft = saveDraft(api, { entId, industryId: culture.id, details: { ...emptyDetails(), regName, licenseCode, shortName: '启明科普馆' } })
  const rejected = apply(4, ofQiming(manufacturing.id, '启明智造'), AuditStatus.REJECTED, '法人身份证照片不清晰，请重新上传')
  const qiming = apply(120, ofQiming(energy.id, '启明储能'), AuditStatus.PASSED)
  openBusiness(115, qiming, PayType.E_BANK, AuditStatus.PASSED)
  openBusiness(1, qiming, PayType.WECHAT)
  // Refused 39 days ago, well before the next change is requested 21 days ago, so the two don't
  // overlap.
  change(40, qiming, { contactName: '顾明远' }, AuditStatus.SIGNING_REFUSED, '签约人拒绝签署电子协议')
  const passedChange = change(21, qiming, { detailAddr: '海洋一路 333 号 A 座 12 层', cardNo: '121900000000010902' }, AuditStatus.PASSED)

  return { hengyue, qiming, draft, rejected, underReview, failed, pendingChange, passedChange, helpArticles: seedHelp(api) }
}
