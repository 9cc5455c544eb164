import type { enums } from '@/common/enums'

/** What card messages say, as JSON texts. Whoever posts a card writes exactly these fields; anyone may read more of them than there are. */

type Id = number | string
type ValueOf<Table> = Table[keyof Table]
type Answer = ValueOf<typeof enums.CONTRACT_AMEND_OPT>

/** Someone has said something about a module of a contract. It holds every field of that comment, and these are read. */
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
  status: ValueOf<typeof enums.CONTRACT_AMEND_STATUS>
  /** Only the first one of each party acts. The answer is the whole party's. */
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
  /** The vote behind it. */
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
