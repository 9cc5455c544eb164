import { OpportunityStatus } from '@/api/opportunity'
import type { Tone } from '@/common/tone'

const { UNDER_REVIEW, PUBLISHED, REJECTED, TAKEN_DOWN, TAKEN_DOWN_BY_PLATFORM } = OpportunityStatus

interface StatusLook {
  stamp?: { text: string, tone: Tone }
  /** The heading of the platform's reason. */
  reasonTitle?: string
  action?: 'takeDown' | 'edit'
}

export const statusLooks: Record<OpportunityStatus, StatusLook> = {
  [UNDER_REVIEW]: { stamp: { text: '审核中', tone: 'warning' } },
  [PUBLISHED]: { stamp: { text: '已通过', tone: 'success' }, action: 'takeDown' },
  [REJECTED]: { stamp: { text: '未通过', tone: 'danger' }, reasonTitle: '驳回原因', action: 'edit' },
  [TAKEN_DOWN]: { action: 'edit' },
  [TAKEN_DOWN_BY_PLATFORM]: { reasonTitle: '强制下架', action: 'edit' },
}

export const statusTabs = [
  { title: '已发布', statuses: [UNDER_REVIEW, PUBLISHED] },
  { title: '已下架', statuses: [REJECTED, TAKEN_DOWN, TAKEN_DOWN_BY_PLATFORM] },
]
