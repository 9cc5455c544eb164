import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { Capacity } from './space'

/** An organisation offers positions by ecological invitations, and a project looks for partners. */
export const RecruitType = { ECOLOGICAL: 0, PARTNER: 1 } as const
export type RecruitType = typeof RecruitType[keyof typeof RecruitType]

export const InviteStatus = { DELISTED: 0, LISTED: 1 } as const
export type InviteStatus = typeof InviteStatus[keyof typeof InviteStatus]

export const maxLengths = { inviteName: 60, business: 10, inviteContent: 1000 } as const

/** What the form sends. The back end takes the texts and the node from it, and works out the rest itself. */
export interface InvitationDraft {
  inviteType: `${RecruitType}`
  opeType: RecruitType
  inviteName: string
  /** The duties of a position, or what is needed from a partner. */
  inviteContent: string
  /** A partner's line of business. */
  business?: string
  industryId?: Id | null
  spaceId: Id
  spaceName?: string
  spaceImg?: string
  /** The organisation, or the project's work unit. */
  opeId: Id
  /** The representative of the inviting side. */
  signUserId: Id
  signUserName?: string
  signUserHeaderImg?: string
  /** The enterprise for which the representative of a partner invitation acts. */
  entSpaceId?: number
  entSpaceName?: string
  entSpaceDid?: string
  memberCount?: number
  logo?: string
}

export interface InvitationSummary {
  id: number
  inviteName: string
  /** An `InviteStatus`. A trading opportunity, which the same call finds, has further values. */
  inviteStatus: number
  /** The pictures of those who have replied. */
  inviteUserHeaderImgList: string[]
}

export interface RecruitInvitation extends InvitationDraft, InvitationSummary {}

export const isListed = (invitation: { inviteStatus?: number }): boolean => invitation.inviteStatus === InviteStatus.LISTED

/** Both answer the invitation's id, and both list it. */
export const createInvitation = call.postNew<InvitationDraft, number | null>('/zanth-core-biz/app/invite/create')
export const updateInvitation = call.postOnce<InvitationDraft & { id: Id }, number | null>('/zanth-core-biz/app/invite/update')
export const getInvitation = call.get<{ id: Id }, RecruitInvitation | null>('/zanth-core-biz/app/invite/get/:id')
export const setInviteStatus = call.post<{ id: Id, inviteStatus: InviteStatus }>('/zanth-core-biz/app/invite/updateInviteStatus')

/** A space's own invitations, listed or not. */
export const findSpaceInvitations = call.post<{ inviteType: RecruitType, industryId?: Id | null, spaceId: Id } & Paging, Rows<RecruitInvitation>>(
  '/zanth-core-biz/app/invite/searchInviterPageList',
)
/** The listed invitations of the space with this id. */
export const getOpenPositions = call.post<{ inviteType: RecruitType, id: Id }, RecruitInvitation[] | null>('/zanth-core-biz/app/invite/findListBySpaceId')

export interface EcologicalInvitationEntry {
  /** These two may hold highlighting marks, and take the place of the plain names. */
  inviteName?: string
  spaceName?: string
  ecologicalInviteResp: Pick<RecruitInvitation, 'id' | 'inviteName' | 'inviteContent'>
  spaceResp: { id: number, opeId: number, spaceImg: string, spaceName: string, did: string, spaceStateText: string }
}
export const findEcologicalInvitations = call.post<{ inviteType: typeof RecruitType.ECOLOGICAL, industryId: Id } & Paging, Rows<EcologicalInvitationEntry>>(
  '/zanth-core-biz/app/invite/homePageSearchInviterPageList',
)

export interface InvitationReply { inviteId: Id, replyUserId: Id, headerImg?: string }
/** Answers the contract of the user's earlier reply, if there was one. */
export const checkReply = call.post<InvitationReply, number | null>('/zanth-core-biz/app/invite/reply/check')
/** Answers the contract that the reply has opened. */
export const replyToInvitation = call.postOnce<InvitationReply & { entId: Id, isInternal: Capacity }, number>('/zanth-core-biz/app/invite/reply')

export const CommunicationStatus = { DRAFTING: 0, SIGNED: 4, CANCELLED: 90 } as const

/** The contract channel that one reply has opened. */
export interface CommunicationRecord { channelName: string, conId: number, status: number }
export const findCommunicationRecords = call.post<{ inviteId: Id } & Paging, Rows<CommunicationRecord>>(
  '/zanth-core-biz/app/invite/findCommunicationRecordsPageList',
)
