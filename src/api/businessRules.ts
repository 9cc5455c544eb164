/** What the forms of opportunities and economy entities check. The back end checks the same. */
import { matches, type Rule } from '@/common/rules'

export const MAX_LABELS = 5
export const MAX_PICTURES = 6
export const MAX_ATTACHMENTS = 10
export const MAX_WARRANTS = 6

export const labelRule: Rule = matches(/^[\u4E00-\u9FA5]{2,5}$/, '请输入2-5个汉字')

export const opportunityTitleRule: Rule = title => title.trim().length < 2 && '标题至少2个字'
export const opportunityTextRule: Rule = text => text.trim().length < 5 && '描述至少5个字'

const forbiddenInEntity = /[\\/:：*?？"<>|&%$#@!！~]/

export const entityNameRule: Rule = (name) => {
  if (name.trim().length < 2 || forbiddenInEntity.test(name)) return '至少2个字，禁止输入特殊字符'
  return /[a-z]/i.test(name) && '至少2个字，禁止输入英文'
}
export const entityAddressRule: Rule = address => forbiddenInEntity.test(address) && '禁止输入特殊字符'
