import { RoleChangeType } from '@/api/vote'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { join } from '../spaces/memberships.ts'
import { changeRole } from '../votes/roleChanges.ts'
import type { Demo } from './index.ts'

/** 林嘉树 joined the alliance, governed it for a while and was removed, so that its change log shows every kind of change to a member. */
export function seedMemberChanges(api: Api, { spaces: { alliance }, users: { gu, lin } }: Demo): void {
  const member = happened(24 * 160, () => join(api, { userId: lin.id, nodeId: alliance.node.id }))
  const changes = [[120, RoleChangeType.APPOINT], [64, RoleChangeType.DISMISS], [50, RoleChangeType.REMOVE]] as const
  for (const [daysAgo, type] of changes) happened(24 * daysAgo, () => changeRole(api, member, type, gu.id))
}
