/** What the two real-name applications hold, and what WeChat and Alipay demand of them. The forms and the back end check with the same rules. */
import { findFault, matches } from '@/common/rules'
import { EntType } from './authentication'
import { isProviderPhone, UNLIMITED, type Demand } from './merchantRules'

/** The contact is the legal person, or somebody who handles the matter for the enterprise. */
export const ContactType = { LEGAL: 'LEGAL', AGENT: 'SUPER' } as const
export type ContactType = typeof ContactType[keyof typeof ContactType]

const sharedNames = ['entType', 'licensePic', 'companyProveCopy', 'contactType', 'name', 'mobile', 'idCardNumber'] as const
/** WeChat asks only an agent for these. */
export const agentNames = ['authorizationLetterUrl', 'identificationFrontUrl', 'identificationBackUrl', 'contactPeriodBegin', 'contactPeriodEnd'] as const
export const wechatNames = [...sharedNames, ...agentNames, 'entTypeName', 'identificationAddress'] as const
export const alipayNames = [...sharedNames, 'certNumber', 'certMerchantName', 'certLegalPerson', 'certCompanyAddress', 'effectTime', 'expireTime'] as const

export type WechatValues = Record<typeof wechatNames[number], string>
export type AlipayValues = Record<typeof alipayNames[number], string>

/** The named values of a record as texts. A missing one is empty. */
export const pickTexts = <Name extends string>(names: readonly Name[], record: Partial<Record<Name, string | number | null>>) =>
  Object.fromEntries(names.map(name => [name, String(record[name] ?? '')])) as Record<Name, string>

export const hasAgent = ({ contactType }: { contactType: string }): boolean => contactType === ContactType.AGENT

export const wechatNeedsProof = ({ entType }: { entType: string }): boolean => Number(entType) === EntType.PUBLIC_INSTITUTION

/** Alipay numbers the public bodies 2 and 4, unlike the platform, so the type's name counts too. */
export const alipayTakesProof = ({ entType, entTypeName }: { entType: string, entTypeName: string }): boolean =>
  ['2', '4'].includes(entType) || ['政府机构（机关）', '事业单位'].includes(entTypeName)

const isWechatIdNumber = matches(/^[1-9]\d{5}[1-9]\d{3}(0\d|1[0-2])([0-2]\d|3[01])\d{3}[\dX]$/, '仅支持数字、字母或组合，长度最大18字符')

export const wechatDemands = {
  licensePic: { required: '请完善单位证照' },
  identificationAddress: { required: '请完善法定代表人或经营者的身份证件居住地', maxLength: 200 },
  companyProveCopy: { required: '请完善单位证明函' },
  contactType: { required: '请完善联系人类型' },
  authorizationLetterUrl: { required: '请完善授权函' },
  name: { required: '请完善联系人姓名' },
  mobile: { required: '请完善联系人手机号', maxLength: 13, rules: [isProviderPhone] },
  identificationFrontUrl: { required: '请完善身份证人像面' },
  identificationBackUrl: { required: '请完善身份证国徽面' },
  idCardNumber: { required: '请完善联系人身份证号', maxLength: 18, rules: [isWechatIdNumber] },
  contactPeriodBegin: { required: '请完善联系人证件有效期开始日期' },
  contactPeriodEnd: { required: '请完善联系人证件有效期结束日期' },
} satisfies Partial<Record<keyof WechatValues, Demand>>

/** Both dates are written alike, with or without dashes, so they compare as texts. */
export const findPeriodFault = (begin: string, end: string): string | undefined =>
  end && end !== UNLIMITED && end < begin ? '结束日期不能早于开始日期' : undefined

/** The message of the first value that can't be submitted. */
export function findWechatRealNameFault(values: WechatValues): string | undefined {
  function isAsked(name: string): boolean {
    if (name === 'companyProveCopy') return wechatNeedsProof(values)
    return hasAgent(values) || !(agentNames as readonly string[]).includes(name)
  }
  const faults = Object.entries<Demand>(wechatDemands)
    .filter(([name]) => isAsked(name))
    .map(([name, { required, rules }]) => findFault(values[name as keyof WechatValues], required, rules))
  return faults.find(Boolean) ?? (hasAgent(values) ? findPeriodFault(values.contactPeriodBegin, values.contactPeriodEnd) : undefined)
}

const alipayMobile = /^1[3-9]\d{9}$/
const alipayIdNumber = /^[1-9]\d{5}(18|19|20)\d\d(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dX]$/i

/** Alipay checks only the contact. */
export function findAlipayRealNameFault({ contactType, name, mobile, idCardNumber }: AlipayValues): string | undefined {
  if (!contactType) return '请选择联系人类型'
  if (!name) return '请输入联系人姓名'
  if (!alipayMobile.test(mobile)) return '请输入正确的手机号'
  if (!alipayIdNumber.test(idCardNumber)) return '请输入正确的身份证号'
}
