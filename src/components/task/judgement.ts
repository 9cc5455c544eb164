import type { Judgement, Verdict } from '@/api/acceptance'
import { CheckStatus } from '@/api/stage'

export const blankJudgement = (checkStatus: Verdict): Judgement => ({ checkStatus, checkRemark: '', score: 0, attitude: 0, satisfaction: 0 })

/** What keeps a judgement from being sent. */
export function findJudgementFault(judgement?: Judgement): string | undefined {
  if (!judgement) return '请选择验收状态'
  const { checkStatus, checkRemark, score, attitude, satisfaction } = judgement
  if (checkStatus === CheckStatus.PASSED) return score || attitude || satisfaction ? undefined : '通过状态请打分'
  return checkRemark.trim() ? undefined : '请添加验收评语'
}
