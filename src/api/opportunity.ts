import { call, type Id } from '@/common/call'

/** The field `inviteStatus` of a trading opportunity. */
export const OpportunityStatus = { UNDER_REVIEW: 0, PUBLISHED: 1, REJECTED: 2, TAKEN_DOWN: 3, TAKEN_DOWN_BY_PLATFORM: 4 } as const
export type OpportunityStatus = typeof OpportunityStatus[keyof typeof OpportunityStatus]

/** A business offer that a space publishes in its industry. */
export interface TradeOpportunity {
  id: number
  inviteType: number
  inviteName: string
  inviteStatus: OpportunityStatus
  spaceId: number
  industryId: number
  entName: string
  createBy: number
}

/** Empty unless the opportunity is published or belongs to one of the user's spaces. */
export const getTradeOpportunity = call.get<{ id: Id }, TradeOpportunity | null>('/zanth-core-biz/app/invite/new/get/:id')
