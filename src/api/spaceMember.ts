import { get, path, post } from '@/common/request'
import type { JoinIdentity, SpaceType } from './space'
import type { Paging, Rows } from '@/common/call'

type Id = number | string

/** Whether the user may still act: 0 yes, 1 and 2 not this user, 3 and 4 it is decided. The message says why. */
export interface ActCheck { state: 0 | 1 | 2 | 3 | 4, message: string }

/** `optionType`: 1 agree, 2 refuse. */
export const submitRoleModifyVote = (vote: { businessGroup: Id, optionType: 1 | 2 }) =>
  post('/v1-zanth/zanth-core-biz/app/digital-space-member/userRoleModifyVote', vote)

export const checkSpaceModifyVote = (businessGroup: Id, query?: Record<string, unknown>) =>
  get<ActCheck>(path`/v1-zanth/zanth-core-biz/app/digital-space/before/modifyValidator/${businessGroup}`, query)
export const checkRoleModifyVote = (businessGroup: Id, query?: Record<string, unknown>) =>
  get<ActCheck>(path`/v1-zanth/zanth-core-biz/app/digital-space-member/before/userRoleModifyVoteValidator/${businessGroup}`, query)
export const checkQrApplyJoin = (businessGroup: Id, query?: Record<string, unknown>) =>
  get<ActCheck>(path`/v1-zanth/zanth-core-biz/app/digital-space-member/before/qrApplyJoinValidator/${businessGroup}`, query)

/** `result`: 0 agree, 1 refuse. */
export const answerQrApplyJoin = (result: 0 | 1, businessGroup: Id) =>
  get(path`/v1-zanth/zanth-core-biz/app/digital-space-member/qrApplyJoinCallback/${result}/${businessGroup}`)

type Capacity = Pick<JoinIdentity, 'entId' | 'enterpriseId' | 'industryId' | 'industryText' | 'isInternal'>
/** `result`: 0 agree, 1 refuse. */
export const answerSpaceInvitation = (answer: { result: 0 | 1, inviteId: Id } & Partial<Capacity>) =>
  post('/v1-zanth/zanth-core-biz/app/digital-space-member/inviteJoinCallback', answer)

/** Answers 0 when the user has joined; anything else means that the governors decide. */
export const applyJoin = (application: { qrCode?: string } & Partial<Pick<JoinIdentity, 'entId' | 'enterpriseId' | 'isInternal'>>) =>
  post<number | string>('/v1-zanth/zanth-core-biz/app/digital-space-member/qrApplyJoin', application)

/* Who is in a space */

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
  roleKey: string
  roleText: string
  /** 0: may act for others. */
  isAuthPerson: 0 | 1
  joinTime: string
  /** Held in a project. */
  userProPostRespList?: { postName: string, notes: string }[] | null
  /** Signed for in the other spaces. */
  contractRespList?: PositionContract[] | null
  governanceCredentials: number
  operationCredentials: number
  accessCredentials: number
}
/** `joinTimeSort`: 0 the earliest first, 1 the latest. */
export const findSpaceMembers = (query: Paging & { spaceId: number, spaceType: number, opeId: Id, joinTimeSort: '' | 0 | 1, roleKey: string }) =>
  post<Rows<SpaceMember>>('/v1-zanth/zanth-core-biz/app/digital-space-member/viewPageList', query)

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
export const getSettledEnterprises = (space: { spaceId: Id, spaceType: Id }) =>
  post<SettledEnterprise[] | null>('/v1-zanth/zanth-core-biz/app/digital-space-member/entMemberList', space)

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
export const getJoinedIndustries = (query: { spaceId: Id, spaceType: Id, opeId: Id, ids: Id[] }) =>
  post<JoinedIndustry[] | null>('/v1-zanth/zanth-system/app/industry/industryJoined', query)

type InIndustry = Pick<JoinedIndustry, 'spaceId' | 'spaceType' | 'opeId'> & { industryId: Id }

/** Someone of an enterprise, with the industry's spaces in which they work. */
export interface IndustryMember extends Person {
  digitalSpaceList?: { spaceName: string, spaceImg?: string | null, joinTime: string, contractRespList?: PositionContract[] | null }[] | null
}
export const getIndustryMembers = (query: InIndustry) =>
  post<IndustryMember[] | null>('/v1-zanth/zanth-core-biz/app/digital-space-member/industryMemberList', query)

/** A space of an industry, with the enterprise's people there. */
export interface IndustrySpace { spaceId: number, spaceName: string, spaceImg?: string | null, memberCount: number, spaceMemberList?: SpaceMember[] | null }
export const getIndustrySpaces = (query: InIndustry) =>
  post<IndustrySpace[] | null>('/v1-zanth/zanth-core-biz/app/digital-space-member/spaceMemberList', query)
