import { get } from '@/common/request'

type Id = number | string

/** Someone who may be invited, and what they belong to already. */
export interface InviteCandidate {
  userId: number
  userName: string
  nickName: string
  realName?: string
  headImageUrl?: string
  /** In the space already, or asked to join it. */
  inOpe?: boolean
  isOpeInviting?: boolean
  /** In the contract already, or asked to join it. */
  isExists?: boolean
  isInviteing?: boolean
  /** In the space as a natural person who is paid through the service enterprise. */
  isInternal?: boolean
}

interface CandidateQuery {
  selectType: string
  phoneNo?: string
  did?: string
  contractId?: Id
  partyType: string
}

export const queryUser = (query: CandidateQuery & { spaceId?: Id, opeId?: Id, spaceType: string, opeSpaceType: string, joinTargetType: string }) =>
  get<{ queryUserList?: InviteCandidate[], ableJoinMemberCount: number } | null>('/v1-zanth/zanth-contract/app/contract-member-invite/v2/queryUser', query)
export const queryContractUser = (query: CandidateQuery) =>
  get<InviteCandidate[] | null>('/v1-zanth/zanth-contract/app/contract-member-invite/queryUser', query)
