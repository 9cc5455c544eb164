import { AuditStatus } from '@/api/merchant'

const looks = {
  waiting: { icon: 'ph-clock-fill text-warning', text: 'text-warning-deep', ground: 'bg-warning-soft' },
  passed: { icon: 'ph-check-circle-fill text-success', text: 'text-success-deep', ground: 'bg-success-soft' },
  turnedDown: { icon: 'ph-x-circle-fill text-danger', text: 'text-danger-deep', ground: 'bg-danger-soft' },
}

/** The classes that show a state of the provider's review. An unknown state looks like a failure. */
export function reviewLookOf(status?: string) {
  if (status === AuditStatus.UNDER_REVIEW) return looks.waiting
  return status === AuditStatus.PASSED ? looks.passed : looks.turnedDown
}
