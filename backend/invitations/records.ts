import type { Party } from '@/api/contract'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    contractInvitations: ContractInvitation
  }
}

/** Someone is asked into a contract, on one side and as its representative or a member. */
export interface ContractInvitation extends Row {
  contractId: number
  userId: number
  partyType: Party
  userTag: 'USER' | 'AGENT'
  sts: 'PENDING' | 'APPROVED' | 'REJECTED'
}
