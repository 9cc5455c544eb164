import { TalkType } from '@/api/talk'
import { offerTalks } from '../chats/groups.ts'
import type { Api } from '../core/api.ts'
import { findMember, isManager } from './members.ts'

/** Anyone may write to a circle's manager, and a manager to its members. */
export function circleTalks(api: Api): void {
  offerTalks(api, TalkType.CIRCLE, ({ bizId, askerId, recvId }) => {
    const circle = api.world.table('circles').get(bizId)
    if (!circle) return
    const isAllowed = isManager(api, circle, recvId) || (isManager(api, circle, askerId) && findMember(api, circle, recvId))
    return isAllowed ? { bizName: circle.circleName, industryId: circle.industryId } : undefined
  })
}
