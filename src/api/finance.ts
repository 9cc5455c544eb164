import { call, type Id } from '@/common/call'

export const RightFlag = { REFUSED: 0, GRANTED: 1 } as const

/** What a person may do with the money of an enterprise, each as a `RightFlag`. */
export type FinanceAuth = Partial<Record<'hasFinance' | 'hasPayment' | 'hasRefund' | 'hasReceipt' | 'hasExamine' | 'hasAccount', number>>

export const getFinanceAuth = call.post<{ spaceId: Id, occupantId: Id, occupantType?: number }, FinanceAuth>('/zanth-core-biz/tool-occupant/checkFinanceAuth')
