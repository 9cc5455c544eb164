/*
 * Creates an empty judgement for a verdict and finds what it still lacks. A blank one has a fault
 * for any verdict.
 */
import type { Judgement, Verdict } from '@/api/acceptance'
import { CheckStatus } from '@/api/stage'

export const blankJudgement = (checkStatus: Verdict): Judgement => ({ checkStatus, checkRemark: '', score: 0, attitude: 0, satisfaction: 0 })

/** What keeps a judgement from being sent. */
export function findJudgementFault(judgement?: Judgement): string | undefined {
  if (!judgement) return '请选择验收状态'
  const { checkStatus, checkRemark, score, attitude, satisfaction } = judgement
  const isPassed = checkStatus === CheckStatus.PASSED
  // One mark above 0 is enough, such as a satisfaction of 0.5 alone.
  if (isPassed && !score && !attitude && !satisfaction) return '通过状态请打分'
  if (!isPassed && !checkRemark.trim()) return '请添加验收评语'
}
