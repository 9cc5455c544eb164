import { watch } from 'vue'
import { SUBMITTED_ANEW } from '@/api/submission'
import type { Id } from '@/common/call'
import { showToast } from '@/platform/feedback'
import { whenShown } from '@/platform/navigation'

/**
 * Tells a reviewer that what he is deciding on has been submitted anew. `getSeen` reads from the loaded record what his verdict will name.
 * `show` lets him see the new submission, as by closing the dialog over it, and keeps what he has written.
 * If he has gone to another page meanwhile, both wait until he is back: his next verdict will count for the new submission.
 */
export function onResubmission(getSeen: () => Id | undefined, show: () => unknown): void {
  const present = whenShown(() => {
    showToast(SUBMITTED_ANEW)
    show()
  })
  watch(getSeen, (now, before) => {
    if (now !== undefined && before !== undefined) present()
  })
}
