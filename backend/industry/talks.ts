import { TalkType } from '@/api/talk'
import { enums } from '@/common/enums'
import { offerTalks } from '../chats/groups.ts'
import type { Api } from '../core/api.ts'

/** Anyone may ask the creator of a published lead about it. */
export function industryTalks(api: Api): void {
  offerTalks(api, TalkType.CONSULTING, ({ bizId, recvId }) => {
    const lead = api.world.table('projectLeads').get(bizId)
    if (lead?.projectStatus !== enums.PROJECT_STATUS.PUBLISHED || lead.createBy !== recvId) return
    return { bizName: lead.projectName, industryId: lead.industryId }
  })
}
