import type { ContractModule } from '@/api/contractModule'
import type { Id } from '@/common/call'
import { isSame } from '@/common/isSame'
import { Queues } from '@/common/queues'
import { resetAtLogout } from './resetAtLogout'

/** The saves of each module, by its id. A module is saved whole, so an older save that arrived late would undo a newer one. */
export const saves = new Queues()

/** The modules whose saves are on their way, once for each save. They stay locked until then, also when the user has left the contract. */
export const modulesInSaving: ContractModule[] = []

export const isInSaving = (field: 'id' | 'contractId', id: Id): boolean => modulesInSaving.some(module => isSame(module[field], id))

// A call that is under way at the sign-out never ends, and the saves after the next sign-in must not wait for it.
resetAtLogout({
  $reset() {
    saves.clear()
    modulesInSaving.length = 0
  },
})
