import type { Id } from '@/common/call'

/**
 * Goes with a verdict. While the reviewer's phone slept, somebody else may have rejected what he was looking at, and it may have been submitted anew.
 * `seen` is the submission that stands on his screen, by the number or the time with which its record tells it from the others.
 */
export interface Seen { seen?: Id }

/** A stage's acceptance can begin anew without a new submission, so the text speaks of none. */
export const SUBMITTED_ANEW = '内容已有更新，请查看后再处理'
