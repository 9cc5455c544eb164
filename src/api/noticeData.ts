import type { ContractType } from './contract'
import type { Party } from './contractMember'
import type { InvitationStatus } from './invite'
import type { LeadApplication } from './lead'
import type { SpaceContent, SpaceType } from './space'
import type { ApplicationNotice } from './warrant'

/** The node at which the reader enters a space. */
export interface SpaceData { spaceId: number, opeId: number }
/** `id` is the space. */
export interface SpaceInvitationData { id: number, spaceType: SpaceType, industryId?: number, spaceRegulation?: string }
/** The member whose role is voted on. Only a project's votes are motions. */
export interface RoleVoteData { nickName: string, headImageUrl: string, voteId: number, motionType?: number, parentMotionType?: number }

/** `spaceType` is the space's kind as a word, which goes into a sentence. */
export interface DiscussionData { spaceId: number, spaceType: string, discussionId: number }
export interface DiscussionVoteData extends DiscussionData { discussionVoteId: number, voteId: number, voteQuestion: string, overTime: string }
export interface DiscussionScoreData extends DiscussionData { discussionScoreId: number, scoreQuestion: string, overTime: string }
export interface DiscussionFormData extends DiscussionData { discussionFileId: number, fileName: string, fileTemplateId: number }

export interface ContractData { contractId: number }
/** `id` is the invitation. `partyId`, `spaceId`, `spaceType` and `industryId` describe the inviting party. */
export interface ContractInvitationData extends ContractData {
  id: number
  sts: InvitationStatus
  contType: ContractType
  partyType: Party
  userTag: 'AGENT' | 'USER'
  entId?: number
  partyId: number
  spaceId: number
  spaceType: SpaceType
  industryId?: number
}
/** `id` is the contract. */
export interface SignedData { id: number, partyaSpaceId: number, partybSpaceId: number }

export interface TaskData { id: number, taskLevel?: number, taskType: number, contractId?: number }
/** `id` is the pay order or the refund. A notice reads the user's enterprise from `spaceId`, a to-do from `paySpaceId`. */
export interface OrderData { id: number, spaceId: number, paySpaceId: number, isPayer: boolean }
/** `id` is the merchant. */
export interface MerchantData { id: number, spaceId: number, industryId: number, industryName: string }

/** Every kind of notice by its `templateType`, with the `contentData` that its sender must give and its card may read. */
export interface NoticeData {
  /** News that leads nowhere. */
  XTXX: undefined
  /** Someone asks for friendship. */
  SHHYS: undefined
  /** The user's friend request was refused. */
  SHHYJ: undefined

  /** An invitation into a space. */
  YQJRKJ: SpaceInvitationData
  /** Someone applies to join a space. */
  SQJEKJ: undefined
  /** The user's application to join was granted. */
  SQJRKJ: SpaceData & { spaceType: SpaceType }
  /** An enterprise's authentication has passed. */
  TJRZTG: SpaceData
  /** An enterprise's authentication was rejected. */
  TJRZBH: SpaceData

  /** A vote on changed settings. The data is the whole record that becomes the current space. */
  KJSZXG: SpaceContent
  /** A vote on appointing a governor. */
  TPZLR: RoleVoteData
  /** A vote on dismissing a governor. */
  YCTPZLR: RoleVoteData
  /** A vote on removing a member. */
  TPAYCKJ: RoleVoteData
  /** The others vote on the user's own removal. */
  TPBYCJK: undefined
  /** The user has become a governor. */
  SZZLR: undefined
  /** The user is no longer a governor. */
  YCZLR: undefined
  /** The user was removed from a space. */
  YCSZKJ: undefined

  /** A vote in a discussion. */
  TPYISH: DiscussionVoteData
  /** A scoring in a discussion. */
  PFFQYS: DiscussionScoreData
  /** A form in a discussion. */
  CRYSBD: DiscussionFormData

  /** An invitation to take a position. */
  YQGWQY: ContractInvitationData
  /** An invitation to sign for a party. */
  HYQDYQ: ContractInvitationData
  /** An invitation to join a party as a plain member. */
  HZQDYQ: ContractInvitationData
  /** An invitation to replace a party's representative. */
  QYTHYQ: ContractInvitationData
  /** The user was placed in a contract without an invitation. */
  HYQYGS: ContractData
  /** A contract's text waits for confirmation. */
  HYDQR: ContractData
  /** A contract waits for a signature. */
  HYDSC: ContractData
  /** A request to amend a contract. `id` is the contract. */
  QYSHXG: { id: number }
  /** A contract was signed. */
  QYWCC: SignedData

  /** A task waits for its executor. */
  TSSWP: TaskData
  /** A task waits for its checker. */
  TSSIP: TaskData

  /** An order waits for the paying side. */
  HTFKSQ: OrderData
  /** An order's approval has passed, or waits for the user. */
  HTFKTG: OrderData
  /** An order's approval was rejected. */
  HTFKBH: OrderData
  /** An order was voided. */
  HTFKZF: OrderData
  /** The account for a large payment by bank transfer. */
  YHDEFK: OrderData
  /** The user's side has paid. */
  QYFKWC: OrderData
  /** The other side has paid, or the money has been settled. */
  HTFKYS: OrderData
  /** A refund waits for the payee. */
  PSOPY: OrderData
  /** A refund's outcome, for the payee. */
  PSOPC: OrderData
  /** A refund's outcome, for whoever asked for it. */
  PSOPX: OrderData

  /** A merchant's opening or change has passed. */
  SKSHCG: MerchantData
  /** A merchant's opening or change has failed. */
  SKSHSB: MerchantData
  /** The verdict on Alipay or on large payments. */
  ZZKTCG: MerchantData
  /** The verdict on WeChat or on e-bank payments. */
  WZKTCG: MerchantData
  /** The verdict on split payments. */
  FZKTSC: MerchantData

  /** Someone applies to lead the user's project. */
  YCPRA: LeadApplication
  /** A project was handed over to the user. */
  YCPRM: SpaceData
  /** The user's application to lead a project has failed. */
  YCTSS: undefined
  /** Someone applies to join a circle. */
  RQSHS: undefined
  /** Someone applies for a circle's warrant. */
  WTAPR: ApplicationNotice
}
export type NoticeCode = keyof NoticeData

/** The kinds whose `contentData` is of the given type. */
export type NoticeCodeOf<Data> = { [Code in NoticeCode]: NoticeData[Code] extends Data ? Code : never }[NoticeCode]
