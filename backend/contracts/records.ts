import type { ContractInfo, ContractStatus, ContractType } from '@/api/contract'
import type { Party } from '@/api/contractMember'
import type { EquityDistribution, ModuleType, OrgTarget, PostRule } from '@/api/contractModule'
import type { ConfirmAnswer, ConfirmType, ConfirmVote } from '@/api/contractSigning'
import type { InvitationStatus } from '@/api/invite'
import type { TemplateKind, TextTemplate } from '@/api/textTemplate'
import type { ToolGrant } from '@/api/tool'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    contracts: Contract
    /** Kept apart, so that no list has to leave them out. Their people still hear how they ended. */
    dissolvedContracts: Contract
    contractModules: Module
    contractMembers: Member
    contractInvitations: ContractInvitation
    contractVersions: Version
    moduleComments: Comment
    confirmations: Confirmation
    confirmEntries: Entry
    signatories: Signatory
    textTemplates: TextTemplate & { kind: TemplateKind, groupId: number, groupName: string }
  }
}

declare module '../core/events.ts' {
  interface Events {
    /** Emitted before the version is frozen, so that stages and tasks can settle their amendment marks. */
    contractSigning: { contract: Contract }
    /** Emitted for every version. */
    contractSigned: { contract: Contract, version: Version }
    contractDissolved: { contract: Contract }
    /** Emitted before the party's members are taken out. */
    contractPartyDisbanding: { contract: Contract, party: Party }
    /** The initiator takes back what he has asked somebody who hasn't answered yet. */
    contractInvitationWithdrawn: { contract: Contract, userId: number }
    /** The initiator has left his party, and stays in the contract. */
    contractPartyLeft: { contract: Contract, userId: number }
    contractMemberLeft: { contract: Contract, userId: number }
  }
}

declare module '../core/deadlines.ts' {
  interface DeadlineKinds { amendment: true, signing: true }
}

export type Target = Pick<OrgTarget, 'targetName' | 'timeLimitType' | 'endDateStr'> & { progress: number }
export interface Post extends Row { name: string, notes: string, userId?: number }

/** What the parties write. Each type of contract uses the fields of its own modules. */
export interface Terms {
  content: string
  charter: string
  classification?: [level1: string, level2: string]
  targets: Target[]
  tools: ToolGrant[]
  /** Missing while the parties don't use the module. */
  postRules?: PostRule[]
  posts: Post[]
  equityShares: EquityDistribution[]
  amount: number
  payer?: Party
}

export interface Contract extends Row {
  type: ContractType
  name: string
  contNo: string
  /** The root of the tree in which the contract stands. */
  sourceId: number
  industryId?: number
  /** The parties are nodes. A position has no node as its party B, but a holder once he has accepted. */
  partyaId: number
  partybId?: number
  holderId?: number
  /** The enterprises behind the parties, by their nodes. Read them with `enterpriseOf`. */
  partyaEntId?: number
  partybEntId?: number
  initiatorId: number
  /** Those who have left it or refused an invitation. They announce that to the others themselves. */
  formerUserIds: number[]
  sts: ContractStatus
  /** It was signed at least once, last at `signTime`. */
  isSigned: boolean
  signTime?: number
  createTime: number
  groupId: number
  channelId: number
  /** The draft. What is in force stands in the last version. */
  terms: Terms
}

/** Gives a section of a contract its id, by which locks and comments name it. */
export interface Module extends Row { contractId: number, type: ModuleType }

/** Someone who is in a contract. Whoever is only invited has no such record. */
export interface Member extends Row {
  contractId: number
  userId: number
  /** Only the initiator can be without one. */
  party?: Party
  isAgent: boolean
  isAuthorizer: boolean
  /** The enterprise for which he acts. A natural person has none. */
  entId?: number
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

/** A contract as it was signed. `shown` keeps the names and pictures of that day too. */
export interface Version extends Row { contractId: number, signTime: number, terms: Terms, shown: ContractInfo }

export interface Comment extends Row { moduleId: number, userId: number, showTag: string, content: string, createTime: number }

/** A question to both parties. Only a request to amend expires. */
export interface Confirmation extends Row { contractId: number, type: ConfirmType, sts: ConfirmVote['sts'], expires?: number }
export interface Entry extends Row { confirmationId: number, userId: number, party: Party, sts: ConfirmAnswer, legalName?: string }

/** Someone who signs at the provider. `token` is the unguessable part of the address of his page there. */
export interface Signatory extends Row { contractId: number, userId: number, party: Party, legalName: string, token: string, hasSigned: boolean }
