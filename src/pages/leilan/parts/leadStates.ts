import { LeadStatus, type ProjectLead } from '@/api/lead'

const { UNDER_REVIEW, PUBLISHED, REJECTED, OFFLINE } = LeadStatus

export const statusLooks = {
  [UNDER_REVIEW]: { name: '审核中', tone: 'warning' },
  [PUBLISHED]: { name: '已发布', tone: 'success' },
  [REJECTED]: { name: '未通过', tone: 'danger' },
  [OFFLINE]: { name: '已下线', tone: 'plain' },
} as const

export type LeadAction = '下架' | '发布' | '编辑' | '删除'

const actions: Partial<Record<LeadStatus, LeadAction[]>> = { [PUBLISHED]: ['下架'], [REJECTED]: ['编辑', '删除'], [OFFLINE]: ['发布', '编辑', '删除'] }

/** What its publisher can do with a lead. One that was handed over can only be deleted. */
export const actionsOf = ({ projectStatus, spaceId }: ProjectLead): LeadAction[] => spaceId ? ['删除'] : actions[projectStatus] ?? []

export const submittedNotice = { icon: '/static/did/sucsess-icon.png', title: '您的项目已提交！', note: '审核通过后将自动发布', confirmText: '好的' }
