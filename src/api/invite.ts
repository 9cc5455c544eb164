import { get } from '@/common/request'

type Id = number | string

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

export const queryUser = (query: CandidateQuery & { spaceId?: Id, opeId?: Id, spaceType: string, opeSpaceType: string, joinTargetType: string }) =>
  get<{ queryUserList?: InviteCandidate[], ableJoinMemberCount: number } | null>('/v1-zanth/zanth-contract/app/contract-member-invite/v2/queryUser', query)
export const queryContractUser = (query: CandidateQuery) =>
  get<InviteCandidate[] | null>('/v1-zanth/zanth-contract/app/contract-member-invite/queryUser', query)
