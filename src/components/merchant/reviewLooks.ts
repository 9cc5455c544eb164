import { AuditStatus } from '@/api/merchant'
import { tones, type BannerTone } from '../kit/state-banner/tones'

/** An unknown state of the provider's review looks like a failure. */
export function reviewToneOf(status?: string): BannerTone {
  if (status === AuditStatus.UNDER_REVIEW) return 'waiting'
  return status === AuditStatus.PASSED ? 'passed' : 'failed'
}

export const reviewLookOf = (status?: string) => tones[reviewToneOf(status)]
