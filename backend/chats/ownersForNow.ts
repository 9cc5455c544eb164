import { MESSAGE_TYPE } from '@/common/enums'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { acceptCards, ownGroups } from './owners.ts'

/** Each of these moves into its own area. */
export function ownersForNow(api: Api): void {
  const { world } = api
  ownGroups(api, (groupId) => {
    const contract = world.table('contracts').find(row => row.groupId === groupId)
    return contract && { id: contract.channelId, conId: contract.id, contractType: contract.type }
  })
  acceptCards(api, MESSAGE_TYPE.MSG_CARD_CONTRACT_AMEND, { currentContractId: read.id }, ({ currentContractId }, { groupId }) =>
    world.table('contracts').get(currentContractId)?.groupId === groupId)
}
