import { post } from '@/common/request'

/** What a person may do with the money of a space: 1 granted, 0 refused. */
export type FinanceAuth = Partial<Record<'hasFinance' | 'hasPayment' | 'hasRefund' | 'hasReceipt' | 'hasExamine' | 'hasAccount', number>>

export const getFinanceAuth = (spaceId: number | string, occupantId: number | string) =>
  post<FinanceAuth>('/v1-zanth/zanth-core-biz/tool-occupant/checkFinanceAuth', { spaceId, occupantId })
