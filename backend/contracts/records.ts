import type { ContractType, OrgTarget, Party } from '@/api/contract'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    contracts: Contract
    contractMembers: ContractMember
    confirmations: Confirmation
    moduleComments: ModuleComment
  }
}

export interface Contract extends Row {
  type: ContractType
  name: string
  /** The node in whose tree the contract stands. */
  sourceId: number
  partyaId: number
  partybId: number
  sts: string
  isSigned: boolean
  /** Once signed: when it should be done, and whether it is. */
  due: number
  isDone: boolean
  groupId: number
  channelId: number
  /** What an organisation is to reach, some of it within a period. */
  targets?: (Pick<OrgTarget, 'targetName' | 'timeLimitType' | 'progress'> & { period?: [start: number, end: number] })[]
  /** The positions that a project's contract gives to people. */
  posts?: (Row & { userId: number, name: string, notes: string })[]
}

export interface ContractMember extends Row { contractId: number, userId: number, party: Party, isAgent: boolean, isInitiator?: boolean }

/** A question to both parties, such as whether to change a signed contract. Each side's representative answers. */
export interface Confirmation extends Row { contractId: number, type: string, expires: number, answers: { [party in Party]: 'PENDING' | 'APPROVED' | 'FAILED' } }

/** What a party has said about one module. */
export interface ModuleComment extends Row { moduleId: number, userId: number, content: string }
