/** What the payment provider demands of a receiving business. The forms and the back end check with the same functions. */
import { findFault } from '@/common/rules'
import { EntType } from './authentication'
import type { MerchantSignatory } from './merchant'
import type { OnlinePayInfo, WxPayInfo } from './merchantBusiness'
import { ageOf, isProviderPhone } from './merchantRules'
import type { WxCategory } from './payConfig'

/** Unlike the signing of a merchant's change, this takes the old identity numbers of 15 digits, which leave out the century. */
export function findBusinessSignatoryFault({ name, certNo, mobileNo }: Omit<MerchantSignatory, 'type'>): string | undefined {
  const missingName = findFault(name, '请输入姓名')
  if (missingName) return missingName
  if (!/^(\d{15}|\d{17}[\dXx])$/.test(certNo)) return '身份证格式不正确'
  const age = ageOf(certNo.length === 15 ? `19${certNo.slice(6, 12)}` : certNo.slice(6, 14))
  if (age === undefined) return '出生日期无效'
  if (age < 18 || age > 80) return '年龄需在18-80岁之间'
  return isProviderPhone(mobileNo) || undefined
}

export function findEBankFault({ merBusType, onlineBusiType, mccfile }: Pick<OnlinePayInfo, 'merBusType' | 'onlineBusiType' | 'mccfile'>): string | undefined {
  // Until a type is chosen its files count as missing. A chosen type may need none.
  const lacksFiles = !onlineBusiType || mccfile.some(({ filePath }) => !filePath)
  const faults = [!merBusType && '请选择商户业务类型', !onlineBusiType && '请选择线上业务类型', lacksFiles && '请上传补充资料'].filter(Boolean)
  return faults.length > 1 ? '您的商户业务类型、线上业务类型及补充资料存在未完善的信息，请及时完善' : faults[0] || undefined
}

export const needsWxCategory = (entType?: number | string): boolean => Number(entType) === EntType.SELF_EMPLOYED

export function findWechatBusinessFault({ shortName, mcc, entType }: Pick<WxPayInfo, 'shortName' | 'mcc' | 'entType'>): string | undefined {
  if (shortName.length < 4 || !shortName.trim()) return '商户简称仅支持4-64字符'
  if (needsWxCategory(entType) && !mcc) return '请选择商户经营类目'
}

export function findAlipayBusinessFault(shortName: string): string | undefined {
  const { length } = shortName.trim()
  if (length < 4) return '商户简称仅支持4-20字符'
  if (length > 20) return '商户简称不能超过20字符'
}

/** The three nodes down to the category with this code; empty when the tree doesn't hold it. */
export function findCategoryPath(tree: WxCategory[], mcc: string): WxCategory[] {
  for (const first of tree) {
    for (const second of first.children ?? []) {
      const third = second.children?.find(node => node.mcc === mcc)
      if (third) return [first, second, third]
    }
  }
  return []
}
