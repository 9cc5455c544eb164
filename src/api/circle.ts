import { call, type Id } from '@/common/call'

/** Everybody belongs to a public circle. The other kind admits on request, trains its members and grants warrants. */
export const CircleType = { PUBLIC: 0, BY_REQUEST: 1 } as const
export type CircleType = typeof CircleType[keyof typeof CircleType]

export const CircleRole = { MANAGER: 'MANAGER', USER: 'USER' } as const
export type CircleRole = keyof typeof CircleRole

export const MembershipState = { IN_FORCE: 0, ENDED: 1 } as const

/** The circle calls write yes as 1 and no as 0. */
export type Bit = 0 | 1
export const toBit = (value: unknown): Bit => value ? 1 : 0

export const MAX_CIRCLE_WARRANTS = 3
export const MAX_CIRCLE_MEMBERS = 10000

/** A warrant that a circle grants. */
export interface CircleWarrant { credentialDefinitionId: number, credentialName: string }

/** A community of one industry. */
export interface Circle {
  id: number
  circleName: string
  circleDesc: string
  circleAvatar: string
  circleType: CircleType
  /** Empty when the circle takes any number of members. */
  memberLimit?: number | string | null
  memberCount: number
  postCount: number
  industryId: number
  industryText: string
  /** The top organisation of the space in which the circle was created. */
  orgId: number
  credentialList: CircleWarrant[]
  currentMember: { memberRoleKey: CircleRole, memberState: number } | null
  /** Only in the list of the user's own circles. */
  latestPost?: { createByNickName: string, title: string, updateTimeText: string }
}

/** The user's role in a circle. An outsider has none, and neither has a member who has left. */
export const roleIn = (circle?: Pick<Circle, 'currentMember'> | null): CircleRole | undefined =>
  circle?.currentMember?.memberState === MembershipState.IN_FORCE ? circle.currentMember.memberRoleKey : undefined

export const hasRoom = ({ memberCount, memberLimit }: Pick<Circle, 'memberCount' | 'memberLimit'>): boolean =>
  !memberLimit || Number(memberCount) < Number(memberLimit)

export const getCircle = call.post<{ id: Id }, Circle | null>('/zanth-core-biz/app/circle/circleDetail/:id')
export const getOwnCircles = call.post<{ industryId?: Id, userId?: Id }, Circle[] | null>('/zanth-core-biz/app/circle/myCircleList')
/** The circles that the user is not in. With `credentialIds`, all circles that grant one of these warrants. */
export const getRecommendedCircles = call.post<{ industryId?: Id, credentialIds: Id[] }, Circle[] | null>('/zanth-core-biz/app/circle/recommendList')
/** `isMeOperation` keeps only the circles that the user manages. */
export const findCircles = call.post<{ industryId?: Id | null, search?: string, isMeOperation?: boolean }, Circle[] | null>(
  '/zanth-core-biz/app/circle/selectList',
)

export interface CircleForm extends Pick<Circle, 'circleName' | 'circleDesc' | 'circleAvatar' | 'memberLimit'> {
  industryId?: Id | null
  industryText?: string
  orgId?: Id
  credentialList: (Pick<CircleWarrant, 'credentialDefinitionId'> & Partial<CircleWarrant>)[]
}
export const getCircleToEdit = call.post<{ id: Id }, Circle>('/zanth-core-biz/app/circle/manageDetail/:id')
/** Answers with the new circle's id. */
export const createCircle = call.postNew<CircleForm, Id>('/zanth-core-biz/app/circle/createCircle')
export const updateCircle = call.post<CircleForm & { id: Id }, boolean>('/zanth-core-biz/app/circle/manageUpdate')

/** A circle as its managers see it, with the numbers of join requests and warrant applications that wait for them. */
export interface OperatedCircle extends Circle { memberApplyCount: number, credentialApplyCount: number }
export const getOperatedCircle = call.post<{ id: Id }, OperatedCircle>('/zanth-core-biz/app/circle/operationDetail/:id')
export const updateCircleProfile = call.post<{ id: Id, circleDesc: string, circleAvatar: string }>('/zanth-core-biz/app/circle/operationUpdate')
