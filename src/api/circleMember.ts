import { call, type Id } from '@/common/call'
import type { PersonBadge } from './channel'

/** Somebody who belongs to a circle or asks something of it. */
export interface CirclePerson {
  userId: number
  nickName: string
  headImageUrl: string
  provinceName?: string
  cityName?: string
  vitalityValue?: number
  circleId: number
  circleName: string
  industryId: number
}

export interface CircleMember extends CirclePerson {
  /** The id of the membership. */
  id: number
  joinTime: string
  /** The warrants that the member holds in this circle. */
  circleMemberCredentialRespList: { credentialName: string, expireTime?: string }[]
}

export interface CircleManager extends CirclePerson { id: number, role?: PersonBadge }
export const getCircleManagers = call.post<{ circleId: Id }, CircleManager[] | null>('/zanth-core-biz/app/circle-member/listAllManager')

export const MemberSort = { OLDEST_FIRST: 1, NEWEST_FIRST: 2, WARRANTS_FIRST: 3 } as const
export type MemberSort = typeof MemberSort[keyof typeof MemberSort]

export const findCircleMembers = call.post<{ circleId: Id, search: string, sort: MemberSort }, CircleMember[] | null>('/zanth-core-biz/app/circle-member/list')
export const getCircleMember = call.get<{ id: Id }, CircleMember & { phoneNo: string } | null>('/zanth-core-biz/app/circle-member/detail/:id')
export const removeCircleMember = call.deleteOnce<{ circleId: Id, userId: Id }>('/zanth-core-biz/app/circle-member/remove')
export const exitCircle = call.deleteOnce<{ circleId: Id }>('/zanth-core-biz/app/circle-member/exit/:circleId')
export const checkInsideCircle = call.get<{ circleId: Id }, boolean>('/zanth-core-biz/app/circle-member/inside/:circleId')

/** How a circle's managers have decided a join request or a warrant application. */
export const ReviewState = { PENDING: 0, APPROVED: 1, REJECTED: 2 } as const
export type ReviewState = typeof ReviewState[keyof typeof ReviewState]
export type ReviewDecision = Exclude<ReviewState, typeof ReviewState.PENDING>

export interface CircleJoinApply extends CirclePerson { id: number, applyReason: string, applyState: ReviewState, applyTime: string, reviewTime?: string }

export const applyJoinCircle = call.postOnce<{ circleId: Id, applyReason: string }>('/zanth-core-biz/app/circle-member-apply/submit')
export const getJoinRequests = call.post<{ circleId: Id }, CircleJoinApply[] | null>('/zanth-core-biz/app/circle-member-apply/circleList/:circleId')
export const reviewJoinRequest = call.postOnce<{ id: Id, applyState: ReviewDecision }>('/zanth-core-biz/app/circle-member-apply/review')
