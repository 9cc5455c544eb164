import { TalkType } from '@/api/talk'
import { offerTalks } from '../chats/groups.ts'
import type { Api } from '../core/api.ts'
import { isPublished } from './leads.ts'

/** Anyone may ask the publisher of a published lead about it. */
export function leadTalks(api: Api): void {
  offerTalks(api, TalkType.CONSULTING, ({ bizId, recvId }) => {
    const lead = api.world.table('projectLeads').get(bizId)
    if (isPublished(lead) && lead?.createBy === recvId) return { bizName: lead.projectName, industryId: lead.industryId }
  })
}
