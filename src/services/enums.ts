/** The codes of the back end under the names by which pages and components reach them as `$enums` and `$enumsType`. The app itself takes them where they are declared. */
import { PersonBadge } from '@/api/channel'
import { contractProgresses, type ContractStatus, type ContractType } from '@/api/contract'
import type { ConfirmAnswer, ConfirmVote } from '@/api/contractSigning'
import { DiscussStatus } from '@/api/discussion'
import { RequestStatus } from '@/api/friend'
import { LeadStatus } from '@/api/lead'
import { ChangeDetail } from '@/api/memberTool'
import { MessageStatus, MessageType } from '@/api/message'
import { CooperationMode } from '@/api/projectRules'
import { SpaceTypeText } from '@/api/space'
import { TalkType } from '@/api/talk'
import { TaskLevel } from '@/api/task'
import { AvatarRole } from '@/components/avatar/avatarRole'
import { ChatScene } from '@/store/chat'
import { InviteSource } from '@/utils/inviteSource'

/** A table in which each code stands under its own name. */
const named = <const Name extends string>(...names: Name[]) => Object.fromEntries(names.map(name => [name, name])) as { [Key in Name]: Key }

/**
 * Takes `READ` out of the message types and keeps the rest in a new object, because pages know
 * that one code as `READED`. `MESSAGE_TYPE` below spreads the rest and adds the code back under
 * that name, so `MESSAGE_TYPE.READ` is undefined while `MESSAGE_TYPE.READED` carries its value. A
 * type added to `MessageType` is published under its own name without a change here.
 */
const { READ, ...messageTypes } = MessageType
/** Votes, scores and changed rules go by the same words. */
const progress = { DEFAULT: 'default', ING: 'ing', COMPLATE: 'complate' } as const

/**
 * The keys are what pages write, spelling included, so changing one such as `COMPLATE` or
 * `REJECTE` leaves its readers with undefined. `satisfies` makes the compiler refuse a literal
 * outside the named types, yet keeps the exact literal types for readers. The freeze covers the
 * outer object only. Three groups are the one object `progress`, and `COOPERATION_METHOD_TYPE` is
 * `CooperationMode` itself, so a write through one name would show under the others. In `IM_SENCE`
 * the spread of `TalkType` comes last, so its entry would win over an equal key above it.
 */
export const enums = Object.freeze({
  AVATAR_ROLE: {
    PUBLISHER: AvatarRole.INITIATOR,
    CLIENT: AvatarRole.MEMBER_A,
    CONTRACTOR: AvatarRole.MEMBER_B,
    PROXYCONTRACTOR: AvatarRole.AGENT_B,
    PROXYCLIENT: AvatarRole.AGENT_A,
    AUTHORIZATIONCLIENT: AvatarRole.AUTHORIZER_A,
    PROXYPUBLICKAUTHORIZATION: AvatarRole.INITIATOR_AUTHORIZER_AGENT,
    AUTHORIZATIONCONTRACTOR: AvatarRole.AUTHORIZER_B,
    PUBLISHERAUTHAGENTPARTA: AvatarRole.INITIATOR_AUTHORIZER_AGENT_A,
    PARTAAUTHORAGENT: AvatarRole.AUTHORIZER_AGENT_A,
    PARTAINITIALAGENT: AvatarRole.INITIATOR_AGENT_A,
    PARTAININTIALAUTHOR: AvatarRole.INITIATOR_AUTHORIZER_A,
    PARTAINITIATOR: AvatarRole.INITIATOR_A,
    PARTYBAUTHORAGENT: AvatarRole.AUTHORIZER_AGENT_B,
    PARTYBAGENTININTIAL: AvatarRole.INITIATOR_AGENT_B,
  },
  CHANGE_DETAIL_TYPE: {
    CREATESPACE: ChangeDetail.FOUNDED,
    SCANEJOIN: ChangeDetail.SCANNED,
    INVITEJOIN: ChangeDetail.INVITED,
    CONTRACTADD: ChangeDetail.CONTRACTED,
    EXEMPTGOVERNANCE: ChangeDetail.DISMISSED,
    ENHANCEGOVERNANCE: ChangeDetail.APPOINTED,
    DELETEMEMBER: ChangeDetail.REMOVED,
  },
  COMBIN_AVATAR_ROLE: {
    PUBLISHER: PersonBadge.INITIATOR,
    PROXY: PersonBadge.AGENT,
    AUTHORIZATION: PersonBadge.AUTHORIZER,
    MANAGER: PersonBadge.MANAGER,
  },
  CONTRACT_AMEND_OPT: {
    AGREE: 'APPROVED',
    DISAGREE: 'FAILED',
    NOTOPERATED: 'PENDING',
    OUTTIME_OPT: 'PROCESSING',
  } satisfies Record<string, ConfirmAnswer | 'PENDING'>,
  CONTRACT_AMEND_STATUS: {
    PASS: 'APPROVED',
    REFUSE: 'FAILED',
    OUTTIME_APPLY: 'TIMEOUT',
    OUTTIME_OPT: 'PROCESSING',
  } satisfies Record<string, ConfirmVote['sts']>,
  CONTRACT_STATUS: {
    DEFAULT: 'default',
    ING: 'EDITING',
    COMPLATE: 'SIGNED_SUCCESS',
    CONFIRM: 'CONFIRMING',
    SIGNATURE: 'SIGNING',
    PRE_SIGN: 'PRE_SIGN',
    REDIT_CONFIRMING: 'REDIT_CONFIRMING',
  } satisfies Record<string, ContractStatus | 'default'>,
  CONTRACT_STATUS_830: named(...contractProgresses),
  CONTRACT_TYPE: {
    PROJECT_CONTRACT: 'CONT_PRO',
    ORGANIZATIONAL_CONTRACT: 'CONT_ORG',
    ORGANIZATIONAL_POSITION_CONTRACT: 'CONT_ORG_JOB',
    ENTERPRISE_POSITION_CONTRACT: 'CONT_ENT_JOB',
    INDUSTRIAL_OPERATION_CONTRACT: 'CONT_INDUSTRY',
  } satisfies Record<string, ContractType>,
  COOPERATION_METHOD_TYPE: CooperationMode,
  DISCUSS_SCORE_STATUS: progress,
  DISCUSS_STATUS: { DEFAULT: 'default', ING: DiscussStatus.RUNNING, COMPLATE: DiscussStatus.ENDED },
  DISCUSS_TOOLS_TYPE: { TOUPIAO: 1, PINGFEN: 2, BIAODAN: 3 },
  DISCUSS_VOTE_STATUS: progress,
  IM_SENCE: {
    DISCUSS: ChatScene.DISCUSSION,
    CONTRACTCHANNEL: ChatScene.CONTRACT,
    VOTE: ChatScene.VOTE,
    SPACECHANNEL: ChatScene.SPACE,
    PRIVATE: ChatScene.PRIVATE,
    ...TalkType,
  },
  MESSAGE_STATUS: { UNSEND: MessageStatus.UNSENT, SENDED: MessageStatus.SENT, RECALL: MessageStatus.RECALLED, READED: MessageStatus.READ },
  MESSAGE_TYPE: { ...messageTypes, READED: READ },
  PROJECT_STATUS: { AUDITING: LeadStatus.UNDER_REVIEW, PUBLISHED: LeadStatus.PUBLISHED, REJECTED: LeadStatus.REJECTED, OFFLINE: LeadStatus.OFFLINE },
  REQUEST_STATUS: {
    PENDING: RequestStatus.PENDING,
    APPROVED: RequestStatus.APPROVED,
    REJECTE: RequestStatus.REJECTED,
    EXPIRED: RequestStatus.EXPIRED,
  },
  SPACE_RULE_STATUS: progress,
  /** Some of these notices are no longer sent, and some newer ones are missing: see `noticeKinds`. */
  SystemNotificationType: named(
    'SQJRKJ',
    'YCSZKJ',
    'SZZLR',
    'YCZLR',
    'YCYSPD',
    'YCGTPD',
    'JSGTPD',
    'TJRZTG',
    'TJRZBH',
    'XTXX',
    'YCQYPD',
    'YCLSPD',
    'JUJRPD',
    'JLJRPD',
    'CRYSBD',
    'PFFQYS',
    'YQJRKJ',
    'YQGWQY',
    'HYQDYQ',
    'HYQYCY',
    'HYQYGS',
    'HYZZCY',
    'HYZZGS',
    'HZQDYQ',
    'QYBJS',
    'LSQYBJS',
    'QYWCA',
    'QYWCB',
    'QYWCC',
    'QYWCD',
    'QYWCE',
    'SHHYS',
    'SHHYJ',
    'SQJEKJ',
    'KJSZXG',
    'TPYISH',
    'TPZLR',
    'YCTPZLR',
    'TPAYCKJ',
    'TPBYCJK',
    'QYSHXG',
  ),
  TASK_URGENCY_TYPE: { URGENCYCOLOR: TaskLevel.URGENT, HIGHCOLOR: TaskLevel.HIGH, GENERATECOLOR: TaskLevel.NORMAL, LOWERCOLOR: TaskLevel.LOW },
  TERMINAL_TYPE: { WEB: 0, APP: 1 },
  USER_STATE: { OFFLINE: 0, FREE: 1, BUSY: 2 },
})

/**
 * The last two space types are text, so a strict comparison of `NATURAL_PERSION` with the number 4
 * is false; a numeric code has to be turned into text first. The first three follow
 * `SpaceTypeText`, while `'4'` and `'5'` are written out here and don't change with it. `SOURCE`
 * is the object `InviteSource` itself and not a copy, so a source added there appears here too. As
 * with `enums`, the freeze is shallow: assigning a new `SPACT_TYPE` throws in a module, but the
 * objects inside are not frozen by it.
 */
export const enumsType = Object.freeze({
  SPACT_TYPE: {
    ORGANIZE: SpaceTypeText.ORGANISATION,
    PROJECT: SpaceTypeText.PROJECT,
    COMPANY: SpaceTypeText.ENTERPRISE,
    NATURAL_PERSION: '4',
    GENERAL: '5',
  },
  SOURCE: InviteSource,
})
