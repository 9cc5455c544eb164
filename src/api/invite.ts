import { call, type Id } from '@/common/call'

/** A person who may be invited, with the memberships they already have. */
export interface InviteCandidate {
  userId: number
  userName: string
  nickName: string
  realName?: string
  headImageUrl?: string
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
  selectType: string
  phoneNo?: string
  did?: string
  contractId?: Id
  partyType: string
}

export const queryUser = call.get<
  CandidateQuery & { spaceId?: Id, opeId?: Id, spaceType: string, opeSpaceType: string, joinTargetType: string },
  { queryUserList?: InviteCandidate[], ableJoinMemberCount: number } | null
>('/zanth-contract/app/contract-member-invite/v2/queryUser')
export const queryContractUser = call.get<CandidateQuery, InviteCandidate[] | null>('/zanth-contract/app/contract-member-invite/queryUser')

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

export const inviteToContract = call.post<ContractInvitation>('/zanth-contract/app/contract-member-invite/invite')
/** `entId` and `isInternal` say in which capacity the user takes part. */
export const answerContractInvitation = call.post<{ result: 'APPROVED' | 'REJECTED', id: Id, entId?: Id | null, isInternal?: number }>(
  '/zanth-contract/app/contract-member-invite/handleInvite',
)
