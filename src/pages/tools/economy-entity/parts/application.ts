import { entityAddressRule, entityNameRule } from '@/api/businessRules'
import { EconomyStatus, type EconomyProfile } from '@/api/economy'
import { findFault, isBlank } from '@/common/rules'

export const emptyProfile = (): EconomyProfile => ({
  name: '',
  provinceCode: '',
  provinceName: '',
  cityCode: '',
  cityName: '',
  districtCode: '',
  districtName: '',
  address: '',
  tags: [],
  files: [],
  video: '',
  videoCover: '',
  introduce: '',
})

export function isComplete({ name, provinceCode, address, introduce, files, tags, video, videoCover }: EconomyProfile): boolean {
  if ([name, provinceCode, address, introduce, files, tags].some(isBlank) || (video && !videoCover)) return false
  return !findFault(name, undefined, [entityNameRule]) && !findFault(address, undefined, [entityAddressRule])
}

/** What stands in place of the button while a review runs. */
export const waitingTexts: Partial<Record<EconomyStatus, string>> = {
  [EconomyStatus.AUTO_REVIEW]: 'AI审核中',
  [EconomyStatus.AWAITS_REVIEWER]: '信息已提交，请等待审核',
}
