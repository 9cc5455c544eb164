import { getTradeOpportunity, OpportunityStatus } from '@/api/opportunity'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'

export function opportunityCalls(api: Api): void {
  const spaces = new Spaces(api)

  api.answer(getTradeOpportunity, { id: read.id }, (user, { id }) => {
    const opportunity = api.world.table('opportunities').get(id)
    if (!opportunity) return null
    const isOwn = spaces.membershipsOf(user.id, opportunity.spaceId).length > 0
    return isOwn || opportunity.inviteStatus === OpportunityStatus.PUBLISHED ? opportunity : null
  })
}
