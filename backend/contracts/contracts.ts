import type { Party } from '@/api/contract'
import type { Contract } from './records.ts'

export { findContractMember } from './contractCalls.ts'

export const enterpriseOf = ({ partyaId, partybId }: Contract, party: Party): number => party === 'PARTY_A' ? partyaId : partybId
