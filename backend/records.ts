import type { ContractType, OrgTarget, Party } from '../src/api/contract.ts'
import type { FriendRequest } from '../src/api/im.ts'
import type { Agreement, Industry, Video } from '../src/api/system.ts'
import type { ProjectLead, TradeOpportunity } from '../src/api/talk.ts'
import type { Task } from '../src/api/task.ts'
import type { UserInfo } from '../src/api/user.ts'

/** Everything that the back end keeps, by the name of its table. */
export interface Tables {
  users: User
  sessions: Session
  smsCodes: SmsCode
  authCodes: AuthCode

  agreements: AgreementRow
  consents: Consent
  industries: Industry
  videos: Video
  notices: Notice

  messages: Message
  readMarks: ReadMark
  groups: Group
  groupMembers: GroupMember
  friendships: Friendship
  friendRequests: FriendRequest
  blocked: Blocked

  spaces: Space
  nodes: Node
  memberships: Membership
  channels: Channel
  credentials: Credential
  todos: Todo
  joinCodes: JoinCode
  qrContents: QrContent
  applications: Application
  invitations: Invitation
  sharingConsents: SharingConsent
  roleVotes: RoleVote
  ballots: Ballot

  discussions: Discussion
  discussionVotes: VoteOfDiscussion
  discussionScores: ScoreOfDiscussion
  discussionForms: FormOfDiscussion

  contracts: Contract
  contractMembers: ContractMember
  contractInvitations: ContractInvitation
  confirmations: Confirmation
  moduleComments: ModuleComment
  tasks: TaskRow

  opportunities: TradeOpportunity
  projectLeads: ProjectLead
  leadApplications: ApplicationToLead
}

export interface Row { id: number }

/* People and their logins */

/** What of a user's record the app may read stands in `UserInfo`. */
export interface User extends Row {
  phoneNo: string
  passwordHash: string
  securityPasswordHash: string
  nickName: string
  realName: string
  headImageUrl: string
  did: string
  /** Made, but not saved by the app yet. */
  newDid?: string
  authStatus: number
  vitalityScore: number
  entName: string
  createTime: string
  hasBindInviteCode: boolean
  deleted: boolean
  isBanned: boolean
  changes?: Partial<UserInfo>
}
export interface Session extends Row {
  userId: number
  accessToken: string
  refreshToken: string
  /** The refresh token before. The answer with the new one can be lost, so it counts until the new login is used. */
  formerToken: string
  expires: number
}
export interface SmsCode extends Row { phoneNo: string, code: string, purpose: number, time: number }
/** Shown by the web console; whoever scans it signs the console in. */
export interface AuthCode extends Row { code: string, time: number, userId?: number }

/* The platform */

export interface AgreementRow extends Agreement { tags: string[], usageScenarios: string, contents: string }
export interface Consent extends Row { userId: number, agreementId: number, version: string }

/** A system message to one person. */
export interface Notice extends Row {
  userId: number
  /** The `pageCode` of its category. */
  category: string
  seqNo: number
  title: string
  date: string
  content: string
  templateType: string
  isRead: boolean
  industryId?: number
  /** What the message is about: an invitation, an application, a vote. */
  businessGroup?: number
  /** 0 pending, 1 agreed, 2 refused. */
  businessStatus: number
  /** 1 open, 2 no longer valid, 3 expired. */
  status: number
  contentData: { [field: string]: unknown }
  expTime?: number
}

/* Chats */

export interface Message extends Row {
  type: number
  content: string
  sendId: number
  recvId?: number
  groupId?: number
  sendTime: number
  tmpId?: string
  atUserIds?: number[]
  receipt?: boolean
  isRecalled?: boolean
}
/** Up to which message someone has read a chat: "u12" with a person, "g7" in a group. */
export interface ReadMark extends Row { userId: number, chat: string, upTo: number }
/** Only the talks about something that was published have a `bizType`. */
export interface Group extends Row { name: string, headImageThumb: string, topMessageId?: number, bizType?: number }
export interface GroupMember extends Row { groupId: number, userId: number, isManager: boolean, quit: boolean, joinedAt: number, isDnd?: boolean }
/** Two rows a friendship: each side keeps its own remark. */
export interface Friendship extends Row { userId: number, friendId: number, remark: string }
export interface Blocked extends Row { userId: number, blockedId: number }

/* Spaces */

/** 0 organisation, 1 project, 2 enterprise. */
export type Kind = 0 | 1 | 2
export type Role = 'MANAGER' | 'USER' | 'TEMPORARY_USER' | 'TEMPORARY_MANAGER'

export interface Space extends Row {
  kind: Kind
  name: string
  picture: string
  did: string
  industryId?: number
  /** Projects: 0 normal, 1 at risk. Organisations: 10 still signing. Enterprises: 0, 30, 31, 33 by their authentication. */
  state: number
  introduction: string
  regulation: string
  /** Who scans the card joins at once, or a governor decides. */
  needsApproval: boolean
  isDataShared: boolean
  /** A change of the settings is being voted on. */
  isModify: boolean
}

/** One organisation, work unit or enterprise. Its id is the `opeId` of every call. */
export interface Node extends Row { spaceId: number, parentId: number, rootId: number, name: string, isSigned: boolean, createTime: number }

export interface Membership extends Row {
  userId: number
  nodeId: number
  spaceId: number
  role: Role
  /** 0 as an employee, 1 as a natural person. */
  isInternal: 0 | 1
  joinTime: number
  enterTime?: number
  isHidden: boolean
}

export interface Channel extends Row { nodeId: number, spaceId: number, groupId: number, name: string, type: number, subType: number }
/** Told to its owner once. 1 admission, 2 governance, 3 operation. */
export interface Credential extends Row { userId: number, spaceId: number, type: 1 | 2 | 3, isAnnounced: boolean }

/** Something that waits for one person in one space. */
export interface Todo extends Row {
  userId: number
  spaceId: number
  category: 'task' | 'vote' | 'check' | 'approval' | 'scoring'
  title: string
  due: number
  isDone: boolean
}

export interface JoinCode extends Row {
  nodeId: number
  code: string
  /** Made by someone who is no formal member: it admits nobody without a governor. */
  isOutsiders: boolean
}
export interface QrContent extends Row { qrContent: string }

/** In which capacity someone joins: as an employee of an enterprise (0) or as a natural person (1). */
export interface Identity { isInternal?: 0 | 1, entId?: number, enterpriseId?: number }
/** Someone wants to join a node of a space. */
export interface Application extends Row, Identity { userId: number, nodeId: number, answer?: 'agreed' | 'refused' }
export interface Invitation extends Row { userId: number, nodeId: number, byId: number, answer?: 'agreed' | 'refused' }
/** Who may give their earnings into the hands of the service enterprise, by industry. */
export interface SharingConsent extends Row { userId: number, industryId: number }

/** Whether a member becomes a governor; the governors decide by majority. */
export interface RoleVote extends Row { nodeId: number, targetId: number, answers: { [userId: number]: 1 | 2 }, expires: number }
/** A question to chosen members of a space, open until it expires. 1 agrees, 2 opposes. */
export interface Ballot extends Row { spaceId: number, createTime: number, expires: number, voters: number[], answers: { [userId: number]: 1 | 2 } }

/* Discussions */

/** A channel of a space in which chosen members deliberate. */
export interface Discussion extends Row { name: string, spaceId: number, groupId: number, channelId: number, isEnded: boolean }
/** What the members of a discussion decide or fill in together. */
export interface DiscussionTool extends Row { discussionId: number, userId: number, createTime: number }
export interface VoteOfDiscussion extends DiscussionTool { voteId: number, voteQuestion: string }
export interface ScoreOfDiscussion extends DiscussionTool { scoreQuestion: string, expires: number, voters: number[], scores: { [userId: number]: number } }
export interface FormOfDiscussion extends DiscussionTool { fileName: string, fileTemplateId: 0 | 1 }

/* Contracts */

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

/** Someone is asked into a contract, on one side and as its representative or a member. */
export interface ContractInvitation extends Row {
  contractId: number
  userId: number
  partyType: Party
  userTag: 'USER' | 'AGENT'
  sts: 'PENDING' | 'APPROVED' | 'REJECTED'
}

/** A question to both parties, such as whether to change a signed contract. Each side's representative answers. */
export interface Confirmation extends Row { contractId: number, type: string, expires: number, answers: { [party in Party]: 'PENDING' | 'APPROVED' | 'FAILED' } }
/** What a party has said about one module. */
export interface ModuleComment extends Row { moduleId: number, userId: number, content: string }
/** Work that a contract asks of some people and that others accept. */
export interface TaskRow extends Task { name: string, contractId: number, executorIds: number[], checkerIds: number[] }

/** Someone wants to lead a project that another has published. */
export interface ApplicationToLead extends Row { leadId: number, userId: number, isAnswered: boolean }
