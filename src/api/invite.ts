import { call, type Id } from '@/common/call'
import type { Capacity } from './space'

/** A person who may be invited, with the memberships they already have. */
export interface InviteCandidate {
  userId: number
  userName: string
  nickName: string
  realName?: string
  headImageUrl?: string
  /** The person governs the listed space, or is its enterprise's authorised person. */
  isManager?: boolean
  isAuthPerson?: boolean
  /** The person is already in the space, or invited to it. */
  inOpe?: boolean
  isOpeInviting?: boolean
  /** The person is already in the contract, or invited to it. */
  isExists?: boolean
  isInviteing?: boolean
  /** The person is in the space as a natural person, paid through the service enterprise. */
  isInternal?: boolean
}

interface CandidateQuery {
  selectType: 'SPACE' | 'FRIEND' | 'PHONE' | 'DID'
  phoneNo?: string
  did?: string
  contractId?: Id
  partyType: string
}

export interface PlaceQuery extends CandidateQuery {
  /** For an enterprise the people of `spaceId` are listed, for the other kinds those of the node `opeId`. */
  spaceType: Id
  spaceId?: Id
  /** The node to which `inOpe` and `isOpeInviting` refer, and the kind of its space. */
  opeId?: Id
  opeSpaceType: string
  joinTargetType: 'JION_TO_SPACE' | 'JOIN_TO_CONTRACT'
  /** Lists only the people of this capacity. */
  isInternal?: Capacity
}

export const queryUser = call.get<PlaceQuery, { queryUserList?: InviteCandidate[], ableJoinMemberCount: number } | null>(
  '/zanth-contract/app/contract-member-invite/v2/queryUser',
)
export const queryContractUser = call.get<CandidateQuery, InviteCandidate[] | null>('/zanth-contract/app/contract-member-invite/queryUser')

/* Where the candidates come from */

export interface SimpleSpace { spaceId: number, spaceName: string, spaceImg?: string, did: string, memberCount: number }
export const getSimpleSpace = call.get<{ spaceId: Id }, SimpleSpace | null>('/zanth-core-biz/app/digital-space/getSimpleSpace/:spaceId')

/** The field `proType`. Party A's work group is the one that has founded the project. */
export const ProType = { PARTY_A: 1, CONTRACTED: 2 } as const
export interface ProjectUnit { id: number, proName: string, proType: number }
export const findProjectUnits = call.post<{ spaceId: Id }, ProjectUnit[] | null>('/zanth-core-biz/app/new-pro/list')

/* Into a contract */

export const inviteTypes = ['ADD_MEMBER', 'ADD_AGENT', 'CHANGE_AGENT'] as const
export type InviteType = typeof inviteTypes[number]
export type InvitationStatus = 'PENDING' | 'APPROVED' | 'REJECTED' | 'CANCELED'

export interface ContractInvitation {
  contractId?: Id
  partyType: string
  inviteType: InviteType
  userTag: 'USER' | 'AGENT'
  inviteItemReqList: { userId: Id }[]
  /** The node and the enterprise of a member who is invited to a position. */
  partyId?: Id
  entId?: Id
  /** The representative who is replaced. */
  changeUserId?: Id
}

export const inviteToContract = call.postOnce<ContractInvitation>('/zanth-contract/app/contract-member-invite/invite')
/** `entId` and `isInternal` say in which capacity the user takes part. */
export const answerContractInvitation = call.postOnce<{ result: 'APPROVED' | 'REJECTED', id: Id, entId?: Id | null, isInternal?: number }>(
  '/zanth-contract/app/contract-member-invite/handleInvite',
)
