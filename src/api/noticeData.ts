import type { ContractType } from './contract'
import type { Party } from './contractMember'
import type { InvitationStatus } from './invite'
import type { LeadApplication } from './lead'
import type { NoticeCategory } from './notice'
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

/** A kind of notice: where it stands in the message centre, and the `contentData` that its sender must give and its card may read. */
const kind = <Data = undefined>(...categories: [NoticeCategory, ...NoticeCategory[]]) => ({ categories, contentData: undefined as Data })

/** Every kind of notice by its `templateType`. */
export const noticeKinds = {
  /** News that leads nowhere. */
  XTXX: kind('XXTZ', 'XMZX'),
  /** Someone asks for friendship. */
  SHHYS: kind('HYGX'),
  /** The user's friend request was refused. */
  SHHYJ: kind('HYGX'),

  /** An invitation into a space. */
  YQJRKJ: kind<SpaceInvitationData>('YQXX'),
  /** Someone applies to join a space. */
  SQJEKJ: kind('DBSH'),
  /** The user's application to join was granted. */
  SQJRKJ: kind<SpaceData & { spaceType: SpaceType }>('XXTZ'),
  /** An enterprise's authentication has passed. */
  TJRZTG: kind<SpaceData>('XXTZ'),
  /** An enterprise's authentication was rejected. */
  TJRZBH: kind<SpaceData>('XXTZ'),

  /** A vote on changed settings. The data is the whole record that becomes the current space. */
  KJSZXG: kind<SpaceContent>('DBTP'),
  /** A vote on appointing a governor. */
  TPZLR: kind<RoleVoteData>('DBTP'),
  /** A vote on dismissing a governor. */
  YCTPZLR: kind<RoleVoteData>('DBTP'),
  /** A vote on removing a member. */
  TPAYCKJ: kind<RoleVoteData>('DBTP'),
  /** The others vote on the user's own removal. */
  TPBYCJK: kind('XXTZ'),
  /** The user has become a governor. */
  SZZLR: kind('XXTZ'),
  /** The user is no longer a governor. */
  YCZLR: kind('XXTZ'),
  /** The user was removed from a space. */
  YCSZKJ: kind('XXTZ'),

  /** A vote in a discussion. */
  TPYISH: kind<DiscussionVoteData>('DBTP'),
  /** A scoring in a discussion. */
  PFFQYS: kind<DiscussionScoreData>('DBPF'),
  /** A form in a discussion. */
  CRYSBD: kind<DiscussionFormData>('BDXZ'),

  /** An invitation to take a position. */
  YQGWQY: kind<ContractInvitationData>('YQXX'),
  /** An invitation to sign for a party. */
  HYQDYQ: kind<ContractInvitationData>('YQXX'),
  /** An invitation to join a party as a plain member. */
  HZQDYQ: kind<ContractInvitationData>('YQXX'),
  /** An invitation to replace a party's representative. */
  QYTHYQ: kind<ContractInvitationData>('YQXX'),
  /** News of a contract, such as that the user was placed in it without an invitation. */
  HYQYGS: kind<ContractData>('YQXX'),
  /** The same news in other words. */
  HYQYCY: kind<ContractData>('YQXX'),
  HYZZGS: kind<ContractData>('YQXX'),
  /** A contract's text waits for confirmation. */
  HYDQR: kind<ContractData>('DBQY'),
  /** A contract waits for a signature. */
  HYDSC: kind<ContractData>('DBQY'),
  /** A request to amend a contract. `id` is the contract. */
  QYSHXG: kind<{ id: number }>('DBQY'),
  /** A contract was signed. */
  QYWCC: kind<SignedData>('QYDT'),
  QYWCE: kind<SignedData>('QYDT'),

  /** A task waits for its executor. */
  TSSWP: kind<TaskData>('XXTZ'),
  /** A task waits for its checker. */
  TSSIP: kind<TaskData>('XXTZ'),

  /** An order waits for the paying side. */
  HTFKSQ: kind<OrderData>('XXTZ'),
  /** An order's approval has passed, or waits for the user. */
  HTFKTG: kind<OrderData>('XXTZ'),
  /** An order's approval was rejected. */
  HTFKBH: kind<OrderData>('XXTZ'),
  /** An order was voided. */
  HTFKZF: kind<OrderData>('XXTZ'),
  /** The account for a large payment by bank transfer. */
  YHDEFK: kind<OrderData>('XXTZ'),
  /** The user's side has paid. */
  QYFKWC: kind<OrderData>('XXTZ'),
  /** The other side has paid, or the money has been settled. */
  HTFKYS: kind<OrderData>('XXTZ'),
  /** A refund waits for the payee. */
  PSOPY: kind<OrderData>('XXTZ'),
  /** A refund's outcome, for the payee. */
  PSOPC: kind<OrderData>('XXTZ'),
  /** A refund's outcome, for whoever asked for it. */
  PSOPX: kind<OrderData>('XXTZ'),

  /** A merchant's opening or change has passed. */
  SKSHCG: kind<MerchantData>('XXTZ'),
  /** A merchant's opening or change has failed. */
  SKSHSB: kind<MerchantData>('XXTZ'),
  /** The verdict on Alipay or on large payments. */
  ZZKTCG: kind<MerchantData>('XXTZ'),
  /** The verdict on WeChat or on e-bank payments. */
  WZKTCG: kind<MerchantData>('XXTZ'),
  /** The verdict on split payments. */
  FZKTSC: kind<MerchantData>('XXTZ'),

  /** Someone applies to lead the user's project. */
  YCPRA: kind<LeadApplication>('XXTZ'),
  /** A project was handed over to the user. */
  YCPRM: kind<SpaceData>('XXTZ'),
  /** The user's application to lead a project has failed. */
  YCTSS: kind('XXTZ'),
  /** Someone applies to join a circle. */
  RQSHS: kind('QZSH'),
  /** Someone applies for a circle's warrant. */
  WTAPR: kind<ApplicationNotice>('QZSH', 'XXTZ'),
}
export type NoticeCode = keyof typeof noticeKinds
export type NoticeData = { [Code in NoticeCode]: typeof noticeKinds[Code]['contentData'] }

/** The kinds whose `contentData` is of the given type. */
export type NoticeCodeOf<Data> = { [Code in NoticeCode]: NoticeData[Code] extends Data ? Code : never }[NoticeCode]
