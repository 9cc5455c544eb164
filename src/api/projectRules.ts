/** What a project lead and a space's project information have in common. The development back end checks by the same rules. */
import { lengthBetween, matches, type Rule } from '@/common/rules'

export const ProjectFileType = { PICTURE: 1, DOCUMENT: 2, VIDEO: 3 } as const
export type ProjectFileType = typeof ProjectFileType[keyof typeof ProjectFileType]

export interface ProjectFile {
  fileUrl: string
  fileType: ProjectFileType
  /** Only a video has a cover. */
  coverUrl?: string
  /** Only an attachment has a name. */
  fileName?: string
  createTime?: string
  /** As a text, such as "1.5KB". */
  size?: string
}

export const MAX_PROJECT_FILES = 10

/** What kind of partner a project looks for. */
export const CooperationMode = { RESOURCE_INVESTMENT: 0, COOPERATE_OPERATE: 1, INVESTMENT_SEEK: 2, ADVISOR_CONSULT: 3 } as const

export const cooperationModes: { value: number, label: string }[] = [
  { value: CooperationMode.RESOURCE_INVESTMENT, label: '资源入股' },
  { value: CooperationMode.COOPERATE_OPERATE, label: '合作经营' },
  { value: CooperationMode.INVESTMENT_SEEK, label: '寻求投资' },
  { value: CooperationMode.ADVISOR_CONSULT, label: '顾问咨询' },
]
export const nameOfCooperation = (mode?: number): string => cooperationModes.find(({ value }) => value === mode)?.label ?? ''

export const BudgetType = { FIXED: 0, RANGE: 1 } as const
export type BudgetType = typeof BudgetType[keyof typeof BudgetType]

/** Amounts are in units of 10,000 yuan. One that is not given comes back as 0. */
export interface Budget {
  budgetType: BudgetType
  /** The fixed amount, or the lower bound of the range. */
  budget?: number | string | null
  budgetMax?: number | string | null
}

export const MAX_BUDGET = 99_999

const plainText = /^[^\s"\\@/:*?<>|&%$#!~]*$/

export const nameRules: Rule[] = [lengthBetween(2, 20, '项目名称需2-20字以内'), matches(plainText, '项目名称不允许输入特殊字符字')]
export const addressRules: Rule[] = [matches(plainText, '项目地址不允许输入特殊字符')]
