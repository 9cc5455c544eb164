import type { Api } from '../core/api.ts'
import { ownGroups } from './owners.ts'

/** Each of these moves into its own area. */
export function ownersForNow(api: Api): void {
  const { world } = api
  ownGroups(api, (groupId) => {
    const contract = world.table('contracts').find(row => row.groupId === groupId)
    return contract && { id: contract.channelId, conId: contract.id, contractType: contract.type }
  })
}
