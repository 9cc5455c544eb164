/** What a merchant application holds and what the payment provider demands of it. The form and the back end check with the same table. */
import { chinaClock } from '@/common/date'
import { findFault, lengthBetween, matches, type Rule } from '@/common/rules'
import { EntType } from './authentication'

/** The end date of a document that doesn't expire. */
export const UNLIMITED = '长期'

/** The provider takes landlines, but no mobile numbers that begin with 16 or 19. */
export const isProviderPhone = matches(/^(0\d{2,3}-\d{7,8}|1[34578]\d{9})$/, '手机号码格式错误，请重新输入')

/** The age today of someone born on "YYYYMMDD"; nothing for a day that doesn't exist. */
export function ageOf(birthday: string): number | undefined {
  if (!/^\d{8}$/.test(birthday) || chinaClock(birthday).format('YYYYMMDD') !== birthday) return undefined
  // Read as numbers, two such days are 10,000 apart for each full year.
  return Math.floor((Number(chinaClock().format('YYYYMMDD')) - Number(birthday)) / 10_000)
}

const isOfAge: Rule = (certNo) => {
  const age = ageOf(certNo.slice(6, 14)) ?? 0
  return (age < 18 || age > 80) && '年龄需在18-80岁之间'
}
const certNoFormat = '仅支持数字、字母或组合，长度18字符'
const certNoRules = [matches(/^[a-z\d]{18}$/i, certNoFormat), isOfAge]
const isDigits = (most: number) => matches(new RegExp(`^\\d{1,${most}}$`), '仅支持纯数字')

export interface Demand {
  /** The message for an empty value. */
  required?: string
  maxLength?: number
  rules?: Rule[]
  /** It can't be changed once the merchant is open. */
  isLocked?: boolean
}

/** The fields by the number of their block, under which a change names what it touches. */
export const merchantBlocks = {
  1: {
    licensePic: { required: '请完善营业执照' },
    regName: { required: '请完善企业名称', maxLength: 50 },
    licenseCode: { required: '请完善统一社会信用代码', maxLength: 50 },
    regProvId: { required: '请完善省市区' },
    regProvName: {},
    regAreaId: {},
    regAreaName: {},
    regDistrictId: {},
    regDistrictName: {},
    regDetail: { required: '请完善经营场所/住所', maxLength: 200 },
    licenseBeginDate: { required: '请完善营业执照开始日期' },
    licenseEndDate: { required: '请完善营业执照结束日期' },
    foundDate: { required: '请完善成立时间' },
    regCapital: { required: '请完善注册资本', rules: [matches(/^\d{1,5}(\.\d{1,2})?$/, '支持两位小数，最大值99999.99')] },
    mcc: { isLocked: true },
    mccName: { isLocked: true },
  },
  2: {
    busiType: { required: '请完善经营类型' },
    provId: { required: '请完善经营省市区' },
    provName: {},
    areaId: {},
    areaName: {},
    districtId: {},
    districtName: {},
    detailAddr: { required: '请完善经营详细地址', maxLength: 256, rules: [lengthBetween(4, 256, '长度4-256字符')] },
    storeHeaderPic: { required: '请完善店铺门头照' },
    storeIndoorPic: { required: '请完善店铺场景/工作区域照' },
    storeCashierDeskPic: { required: '请完善店铺收银台/公司前台照' },
  },
  3: {
    legalCertFrontPic: { required: '请完善法人/经营者身份证照片' },
    legalCertBackPic: { required: '请完善法人/经营者身份证照片' },
    legalName: { required: '请完善法人/经营者姓名', maxLength: 16 },
    legalCertNo: { required: '请完善法人/经营者证件号码', maxLength: 18, rules: certNoRules },
    legalCertBeginDate: { required: '请完善法人/经营者证件开始日期' },
    legalCertEndDate: { required: '请完善法人/经营者证件结束日期' },
    legalAddr: { required: '请完善法人/经营者证件地址', maxLength: 200 },
  },
  4: {
    shortName: { required: '请完善商户简称', maxLength: 10, rules: [matches(/^(?!\d+$).{4,10}$/, '4-10个字符，不能为纯数字')] },
    contactName: { required: '请完善商户联系人', maxLength: 16 },
    contactMobileNo: { required: '请完善联系人手机号', maxLength: 11, rules: [isProviderPhone], isLocked: true },
    contactEmail: { required: '请完善联系人邮箱', maxLength: 100, rules: [matches(/^[^\s@]+@[^\s@]+\.[^\s@]+$/, '邮箱格式错误')] },
    loginName: { required: '请完善管理员账号', maxLength: 20, rules: [matches(/^\w{1,20}$/, '支持英文、数字、下划线，区分大小写')], isLocked: true },
    smsSendFlag: { required: '请完善通知方式', isLocked: true },
  },
  5: {
    regAcctPic: { required: '请完善开户许可证' },
    cardName: { required: '请完善银行账户名称', maxLength: 50 },
    cardNo: { required: '请完善银行账号', maxLength: 30, rules: [isDigits(30)] },
    openLicenceNo: { required: '请完善基本存款账户编号/核准号', maxLength: 30, rules: [matches(/^[a-z\d]{1,30}$/i, '仅支持数字、字母或组合，长度30字符以内')] },
    bankCode: { required: '请完善银行编码', maxLength: 20, rules: [isDigits(20)] },
    branchCode: { required: '请完善联行号', maxLength: 30, rules: [isDigits(20)] },
    bankProvId: { required: '请完善银行所在省市' },
    bankProvName: {},
    bankAreaId: {},
    bankAreaName: {},
  },
} satisfies Record<number, Record<string, Demand>>

type Blocks = typeof merchantBlocks
export type BlockNumber = `${keyof Blocks}`
export type DetailName = { [Block in keyof Blocks]: keyof Blocks[Block] }[keyof Blocks]
export type TextDetailName = Exclude<DetailName, 'busiType'>

/** What the user fills in. `regCapital` counts in units of 10,000 yuan; dates are "YYYY-MM-DD". */
export type MerchantDetails = Record<TextDetailName, string> & { busiType: 1 | 2 | '' }

const demands: Record<DetailName, Demand> = Object.assign({}, ...Object.values(merchantBlocks))
export const detailNames = Object.keys(demands) as DetailName[]

export const emptyDetails = (): MerchantDetails => Object.fromEntries(detailNames.map(name => [name, ''])) as MerchantDetails

export const needsCapital = (entType?: number | string): boolean => Number(entType) !== EntType.GOVERNMENT && Number(entType) !== EntType.SELF_EMPLOYED

export function demandOf(name: DetailName, entType?: number | string): Demand {
  return name === 'regCapital' && !needsCapital(entType) ? { ...demands[name], required: undefined } : demands[name]
}

/** The message of the first field that can't be submitted. */
export function findDetailsFault(details: MerchantDetails, entType?: number | string): string | undefined {
  return detailNames.map((name) => {
    const { required, rules, maxLength = Infinity } = demandOf(name, entType)
    return findFault(String(details[name]), required, [...rules ?? [], lengthBetween(0, maxLength, `内容不能超过${maxLength}个字符`)])
  }).find(Boolean)
}

/** The message of the first fault of whoever is to sign a merchant's change. */
export function findSignatoryFault({ name, certNo, mobileNo }: { name: string, certNo: string, mobileNo: string }): string | undefined {
  return findFault(name, '请输入姓名') ?? findFault(certNo, certNoFormat, certNoRules) ?? findFault(mobileNo, '请输入手机号', [isProviderPhone])
}

export const businessTypes = [{ value: 1, label: '实体' }, { value: 2, label: '虚拟' }] as const
export const notificationWays = [
  { value: 'M', label: '发送短信通知' },
  { value: 'E', label: '发送邮件通知' },
  { value: 'A', label: '短信、邮件都通知' },
] as const

/** The provider knows other values too, but the platform offers only these. */
export const fixedDetails = {
  sceneType: 'ALL',
  sceneTypeName: '线上及线下',
  legalCertType: '00',
  legalCertTypeName: '身份证',
  cardType: '0',
  cardTypeName: '对公账户',
  isSettleDefault: 'Y',
  isSettleDefaultName: '是',
}

/** The fields of an application that follow from what the user has filled in. */
export function deriveDetails(details: MerchantDetails) {
  const place = (...names: string[]) => names[0] ? names.join('') : ''
  const validityType = (endDate: string) => endDate && (endDate === UNLIMITED ? '1' : '0')
  return {
    ...fixedDetails,
    regProvincialAndUrbanAreas: place(details.regProvName, details.regAreaName, details.regDistrictName),
    provincialAndUrbanAreas: place(details.provName, details.areaName, details.districtName),
    bankProvincialAndUrbanAreas: place(details.bankProvName, details.bankAreaName),
    licenseValidityType: validityType(details.licenseEndDate),
    legalCertValidityType: validityType(details.legalCertEndDate),
    busiTypeName: businessTypes.find(({ value }) => value === Number(details.busiType))?.label ?? '',
    smsSendFlagName: notificationWays.find(({ value }) => value === details.smsSendFlag)?.label ?? '',
  }
}
