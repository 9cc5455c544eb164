/*
 * Sends a user's feedback in one request and gives each problem type its Chinese name; the
 * `Record` type makes a new type without a name fail to compile.
 */
import { call } from '@/common/call'

export const ProblemType = { DEFECT: 1, IMPROVEMENT: 2, VIOLATION: 3, SUGGESTION: 4 } as const
export type ProblemType = typeof ProblemType[keyof typeof ProblemType]
export const problemTypeNames: Record<ProblemType, string> = {
  [ProblemType.DEFECT]: '功能缺陷',
  [ProblemType.IMPROVEMENT]: '优化改进',
  [ProblemType.VIOLATION]: '涉嫌违法违规',
  [ProblemType.SUGGESTION]: '业务建议',
}

export interface Feedback {
  problemType: ProblemType
  description: string
  images: string[]
  /** Empty when the user wants no call. */
  acceptPhone: string
}

export const sendFeedback = call.postNew<Feedback>('/user/feedback/insert')
