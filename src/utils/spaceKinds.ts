import { SpaceType } from '@/api/space'

export interface Kind {
  title: string
  heading: string
  label: string
  placeholder: string
  maxlength: number
  /** The pattern that a name must match, and the error for one that doesn't. */
  rule?: { pattern: RegExp, error: string }
}

export const kinds: Record<SpaceType, Kind> = {
  [SpaceType.ORGANISATION]: {
    title: '',
    heading: '完善数字空间信息',
    label: '组织数字空间名称:',
    placeholder: '请输入下级组织数字空间名称',
    maxlength: 20,
    rule: { pattern: /^[\u4E00-\u9FA5A-Za-z\d\s（）：:《》【】、，。！？；“”‘’"'·\-+#&%]{1,20}$/, error: '限中英文、数字及常见符号，20字以内' },
  },
  [SpaceType.PROJECT]: {
    title: '创建空间',
    heading: '创建项目数字空间',
    label: '空间名称',
    placeholder: '请输入项目数字空间名称',
    maxlength: 20,
    rule: { pattern: /^[\u4E00-\u9FA5A-Za-z\d]+$/, error: '空间名称：20个字符以内的中文、英文或数字，请重新输入' },
  },
  [SpaceType.ENTERPRISE]: {
    title: '创建空间',
    heading: '创建企业或机构数字空间',
    label: '空间名称',
    placeholder: '请输入企业或机构数字空间名称',
    maxlength: 50,
  },
}

/** Returns the error text, which is empty for a valid name. */
export function checkName({ rule }: Kind, name: string): string {
  if (!name) return '请完善您的空间名称'
  return rule && !rule.pattern.test(name) ? rule.error : ''
}
