import { call, type Id, type Paging, type Rows } from '@/common/call'
import type { Capacity, GovernanceModel, Role, SpacePlace } from './space'
import type { AuthPerson, JoinOrder, Person, PositionContract } from './spaceMember'
import type { RoleChangeType } from './vote'

/** The field `memberState`: whether a change of the member is being voted on. */
export const MemberState = { NORMAL: 0, UNDER_VOTE: 1 } as const

export interface MemberOperation { operateType: RoleChangeType, voteId: number }

/** A member as the member tool lists him and hands him on to his settings. */
export interface ToolMember extends Person {
  /** The membership's id. */
  id: number
  userId: number
  opeId: number
  roleKey: Role
  roleText: string
  entId: number
  entName: string
  /** A date and a time of day. */
  joinTime: string
  isAuthPerson: AuthPerson
  isInternal: Capacity
  memberState: number
  governanceModel: GovernanceModel
  contractRespList?: PositionContract[] | null
  userProPostRespList?: { userId: number, proPostList?: { postName: string }[] | null }[] | null
  digitalSpaceMemberOperateRespList?: MemberOperation[] | null
}

export interface MemberFilter { roleKey?: Role | null, isInternal?: Capacity | null }
/** A refusal with this code means that the list has no further page. */
export const NO_MORE_MEMBERS = 9999
export const findToolMembers = call.post<SpacePlace & Paging & MemberFilter & { joinTimeSort: JoinOrder | null }, Rows<ToolMember>>(
  '/zanth-core-biz/app/digital-space-member/toolPageList',
)

export interface MemberCount { memberCount: number, managerCount: number }
export const getMemberCount = call.get<{ spaceId: Id, opeId: Id }, MemberCount>('/zanth-core-biz/app/digital-space-member/getMemberCount/:spaceId/:opeId')

/** What a member is to become. OTHER puts him out of the space. */
export const TargetRole = { MANAGER: 'MANAGER', USER: 'USER', OTHER: 'OTHER' } as const
export type TargetRole = keyof typeof TargetRole

/** Answers nothing when the change is in force at once. */
export const userRoleModify = call.putOnce<
  { memberId: Id, governanceModel: GovernanceModel, roleKey: TargetRole },
  { voteId: number, memberState: number } | null
>('/zanth-core-biz/app/digital-space-member/userRoleModify')
/** Makes an enterprise's external member an employee. */
export const modifyInternal = call.putOnce<{ id: Id }>('/zanth-core-biz/app/digital-space-member/modifyInternal/:id')

/** The contracts in which someone is the signing representative of the node `partyId`. */
export interface AgentInfo { isAgent: boolean, contractList?: { id: number, contName: string }[] | null }
export const getAgentInfo = call.post<{ sourceType: 'ORG' | 'PRO', partyId: Id, userId: Id }, AgentInfo>('/zanth-contract/app/contract/agentInfo')

export const ChangeType = { JOINED: 0, REMOVED: 1, ROLE_CHANGED: 2 } as const
export type ChangeType = typeof ChangeType[keyof typeof ChangeType]

/** What has happened to a member, more closely. */
export const ChangeDetail = { FOUNDED: 1, SCANNED: 2, INVITED: 3, CONTRACTED: 4, DISMISSED: 5, APPOINTED: 6, REMOVED: 7 } as const
export type ChangeDetail = typeof ChangeDetail[keyof typeof ChangeDetail]

/** One line of the change log. */
export interface MemberChangeRecord {
  id: number
  nickName: string
  headImageUrl?: string | null
  changeTypeText: string
  operateTime: string
  changeDetailType: ChangeDetail
  changeDetailTypeText: string
  /** Who invited the member or proposed the change. */
  operateNickName?: string
  operateHeadImageUrl?: string | null
}
export const findMemberChanges = call.post<Paging & { spaceId: Id, opeId: Id, changeType?: ChangeType | null }, Rows<MemberChangeRecord>>(
  '/zanth-core-biz/app/digital-space-member-change/pageList',
)
