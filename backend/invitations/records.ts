import type { Party } from '@/api/contractMember'
import type { InvitationStatus } from '@/api/invite'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    contractInvitations: ContractInvitation
  }
}

/** Someone is asked into a contract, on one side and as its representative or a plain member. */
export interface ContractInvitation extends Row {
  contractId: number
  userId: number
  byId: number
  party: Party
  isAgent: boolean
  /** The representative whose seat he takes over. */
  replacedId?: number
  sts: InvitationStatus
}
