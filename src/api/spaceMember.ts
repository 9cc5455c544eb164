import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { Capacity, Role, SpacePlace, SpaceType } from './space'

/** The field `isAuthPerson` of a member: whether he is the one person who may act for the enterprise. */
export const AuthPerson = { YES: 0, NO: 1 } as const
export type AuthPerson = typeof AuthPerson[keyof typeof AuthPerson]

/** The field `joinTimeSort`. */
export const JoinOrder = { EARLIEST_FIRST: 0, LATEST_FIRST: 1 } as const
export type JoinOrder = typeof JoinOrder[keyof typeof JoinOrder]

/** Someone's place at one node of a space. */
export interface SpaceMembership {
  id: number
  userId: number
  nickName: string
  headImageUrl: string
  roleKey: Role
  roleText: string
  /** The enterprise through which the member works there. */
  entId: number
  isInternal: Capacity
}
/** With a `userId` it answers that person's memberships in the space, none for an outsider. Without one it answers the node's members. */
export const getMemberships = call.post<SpacePlace & { userId?: Id, excludeRoleKeySet?: Role[] }, SpaceMembership[]>(
  '/zanth-core-biz/app/digital-space-member/list',
)

/** Every person of a space once, whichever of its nodes he belongs to. */
export const getDistinctMembers = call.post<Omit<SpacePlace, 'opeId'> & { excludeRoleKeySet?: Role[] }, SpaceMembership[] | null>(
  '/zanth-core-biz/app/digital-space-member/listForDistinct',
)

/** A contract that gives someone a position. */
export interface PositionContract { id: number, contName: string }

export interface Person {
  nickName: string
  headImageUrl?: string | null
  userDid: string
  /** 0 to 100. */
  vitalityValue?: number | null
}

export interface SpaceMember extends Person {
  id: number
  userId: number
  spaceId: number
  opeId: number
  roleKey: Role
  roleText: string
  isAuthPerson: AuthPerson
  isInternal: Capacity
  joinTime: string
  /** The positions that the member holds in a project. */
  userProPostRespList?: { postName: string, notes: string }[] | null
  /** The member's signed position contracts. */
  contractRespList?: PositionContract[] | null
  governanceCredentials: number
  operationCredentials: number
  accessCredentials: number
}
export const findSpaceMembers = call.post<Paging & SpacePlace & { joinTimeSort: JoinOrder | '', roleKey: Role | '' }, Rows<SpaceMember>>(
  '/zanth-core-biz/app/digital-space-member/viewPageList',
)

/** An enterprise whose people work in a space. */
export interface SettledEnterprise {
  id: number
  spaceName: string
  spaceImg?: string | null
  did: string
  memberCount: number
  contractRespList?: (PositionContract & { sts: string })[] | null
  spaceMemberList?: SpaceMember[] | null
}
export const getSettledEnterprises = call.post<Omit<SpacePlace, 'opeId'>, SettledEnterprise[] | null>('/zanth-core-biz/app/digital-space-member/entMemberList')

/** An industry that an enterprise has joined. */
export interface JoinedIndustry {
  id: number
  name: string
  logoImg?: string | null
  entDid: string
  /** How many people work in the industry, and how many of them are the enterprise's. */
  spaceNumber: number
  industryNumber: number
  contracts?: { contractId: number, contName: string, signStatus: string, hasJoined?: 'Y' | 'N' }[] | null
  spaceId: number
  opeId: Id
  spaceType: SpaceType
}
/** Without `ids` it answers all of them. */
export const getJoinedIndustries = call.post<SpacePlace & { ids: Id[] }, JoinedIndustry[] | null>('/zanth-system/app/industry/industryJoined')

type InIndustry = SpacePlace & { industryId: Id }

/** A member of an enterprise, with the industry's spaces in which they work. */
export interface IndustryMember extends Person {
  digitalSpaceList?: { spaceName: string, spaceImg?: string | null, joinTime: string, contractRespList?: PositionContract[] | null }[] | null
}
export const getIndustryMembers = call.post<InIndustry, IndustryMember[] | null>('/zanth-core-biz/app/digital-space-member/industryMemberList')

/** A space of an industry, with the enterprise's people there. */
export interface IndustrySpace { spaceId: number, spaceName: string, spaceImg?: string | null, memberCount: number, spaceMemberList?: SpaceMember[] | null }
export const getIndustrySpaces = call.post<InIndustry, IndustrySpace[] | null>('/zanth-core-biz/app/digital-space-member/spaceMemberList')
