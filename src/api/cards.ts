import type { Id } from '@/common/call'
import type { ConfirmAnswer, ConfirmVote } from './contractSigning'

/** The contents of card messages, which travel as JSON texts. A card's writer sends exactly these fields; its reader must cope with missing ones. */

type Answer = ConfirmAnswer | 'PENDING'

/** A comment on a module of a contract. The card holds every field of the comment, of which these are read. */
export interface ContractModuleCard {
  content: string
  moduleId: Id
  moduleName: string
  userId: Id
  showNickName: string
  headImage?: string
  /** When the comment was last edited. */
  updateTime?: string
}

/** `primaryId` is the record with which this person answers for the party. */
export interface Representative { headImageUrl?: string, id: Id, primaryId: Id }

/** The parties are asked whether to change a signed contract. */
export interface ContractAmendCard {
  currentContractId: Id
  /** A phone notes on its own card that another request has followed this one, whose outcome it doesn't know. */
  status: ConfirmVote['sts'] | 'REPLACED'
  /** Only the first representative of each party can answer, and his answer counts for the whole party. */
  confirmPartyas: (Representative & { partyaSts: Answer })[]
  confirmPartybs: (Representative & { partybSts: Answer })[]
  expireTime: Id
}

/** The members vote on changed settings of a space. */
export interface RuleAmendCard {
  /** 0 running, 1 ended. */
  voteStatus: number
  spaceId: Id
  opeId: Id
  endTime: string
  voteId: Id
  content: string
}

export interface DiscussVoteCard {
  voteId: Id
  /** The id of the same vote in the shared vote service. */
  spaceVoteId: Id
  voteQuestion: string
  /** 0 running, 3 ended. */
  voteStatus: number
  voteOverTime: string
}

export interface DiscussScoreCard {
  scoreId: Id
  scoreQuestion: string
  /** 0 running, 1 ended. */
  scoreStatus: number
  scoreOverTime: string
}

export interface DiscussFormCard {
  formId: Id
  fileName: string
  /** 0 financial product, 1 project information. */
  fileTemplateId: Id
}
