import { RoleChangeType } from '@/api/vote'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { Spaces } from '../spaces/spaces.ts'
import { changeRole } from '../votes/roleChanges.ts'
import type { Demo } from './index.ts'

/** 王启明 has proposed 林嘉树 as a governor, and the other two governors have yet to vote. */
export function seedRoleVotes(api: Api, { users, settings }: Demo) {
  const member = new Spaces(api).memberAt(users.lin.id, settings.harbour.node.id)!
  return { appointment: happened(3, () => changeRole(api, member, RoleChangeType.APPOINT, users.wang.id))! }
}
