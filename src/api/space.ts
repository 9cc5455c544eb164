import { del, get, path, post, put } from '@/common/request'
import type { Paging, Rows } from '@/common/call'

export const SpaceType = { ORGANISATION: 0, PROJECT: 1, ENTERPRISE: 2 } as const
export type SpaceType = typeof SpaceType[keyof typeof SpaceType]

/** A member's role at one node of a space. A temporary member is there only to sign a contract. */
export const Role = { MANAGER: 'MANAGER', USER: 'USER', TEMPORARY_MANAGER: 'TEMPORARY_MANAGER', TEMPORARY_USER: 'TEMPORARY_USER' } as const
export type Role = typeof Role[keyof typeof Role]
export const isTemporary = (role?: string): boolean => role === Role.TEMPORARY_USER || role === Role.TEMPORARY_MANAGER

/** The field `spaceState`. An enterprise is NORMAL once it is authenticated. */
export const SpaceState = { NORMAL: 0, AT_RISK: 1, UNSIGNED: 10, UNIT_UNSIGNED: 20, UNAUTHENTICATED: 30, UNDER_REVIEW: 31, REJECTED: 33 } as const
export type SpaceState = typeof SpaceState[keyof typeof SpaceState]

/** The field `isInternal`, which despite its name is 1 for those who are not employed. */
export const Capacity = { EMPLOYEE: 0, NATURAL_PERSON: 1 } as const
export type Capacity = typeof Capacity[keyof typeof Capacity]

/** Who decides a space's important matters: one governor alone, or a vote of the governors or of all members. */
export const GovernanceModel = { GOVERNOR_DECIDES: 0, GOVERNORS_VOTE: 1, MEMBERS_VOTE: 2 } as const
export type GovernanceModel = typeof GovernanceModel[keyof typeof GovernanceModel]

/** Who lets a new member in. */
export const AccessRule = { FREE: 0, ANY_GOVERNOR: 1, NAMED_APPROVERS: 2 } as const
export type AccessRule = typeof AccessRule[keyof typeof AccessRule]

/** A space as the user sees it. It is kept and handed on whole: pages read more fields than these. */
export interface SpaceContent {
  id: number
  /** The node of the space's structure to which the user belongs. */
  opeId: number
  rootOpeId?: number
  spaceType: SpaceType
  spaceName?: string
  spaceImg?: string
  did?: string
  /** The user's role at `opeId`, and at the root of a project. */
  roleKey?: string
  rootRoleKey?: string
  /** The user holds a tool of the space. */
  toolOccupantBoo?: boolean
  /** 1: a change of the settings is being voted on. */
  isModify?: number
  /** Enterprises: 0 authenticated, 30 not yet, 31 under review, 33 refused. */
  spaceState?: number
  /** 2: the user's own real name is verified. */
  authStatus?: number
  opeName?: string
  industryId?: number | null
  /** The industries that it has joined. */
  industryIdSet?: number[]
  /** 1: as a natural person, not as an employee. */
  isInternal?: number
  [field: string]: unknown
}

type Id = number | string

/** Someone's place in a space. */
export interface SpaceMembership { entId: number, isInternal: number }

/** Whether the user belongs to any space. */
export const hasSpace = () => get<boolean>('/v1-zanth/zanth-core-biz/app/digital-space/existSpace')
export const getSpaceContent = (spaceId: Id) =>
  get<SpaceContent>(path`/v1-zanth/zanth-core-biz/app/digital-space/content/${spaceId}`)
/** Empty for someone who is no member. */
export const getMemberships = (member: { spaceId: Id, opeId: Id, spaceType: SpaceType, userId: Id }) =>
  post<SpaceMembership[]>('/v1-zanth/zanth-core-biz/app/digital-space-member/list', member)
export const inviteToSpace = (invitation: { spaceType: string, opeId?: Id, spaceId?: Id, userIdSet: Id[] }) =>
  post('/v1-zanth/zanth-core-biz/app/digital-space-member/inviteJoin', invitation)

export interface Enterprise { id: number, spaceId: number, [field: string]: unknown }
export const getEnterprise = (entId: Id) => get<Enterprise>(path`/v1-zanth/zanth-core-biz/app/new-ent/get/${entId}`)

/** A capacity in which the user can join: as an employee of an enterprise, or as a natural person paid through one. */
export interface JoinIdentity {
  /** 0 employee, 1 natural person. */
  isInternal: 0 | 1
  entId: number
  enterpriseId: number
  /** 0 not verified, 1 under way, 2 verified. */
  entState: 0 | 1 | 2
  spaceName: string
  /** The enterprise's own name; for a natural person that of the paying one. */
  name: string
  logo: string
  memberCount: number
  did: string
  userId: number
  industryId: number | null
  industryText: string
}
export const getJoinIdentities = () => get<JoinIdentity[]>('/v1-zanth/zanth-core-biz/app/new-ent/listUserIdentity')
/** Whether the user has accepted the industry's agreement for natural persons. */
export const isProtocolOpen = (industryId: Id) => get<boolean>(path`/v1-zanth/zanth-core-biz/app/digital-space/isOpenProtocol/${industryId}`)

/** One node of an organisation or project with what stands below it. The names and states differ by the kind of space. */
export interface SpaceNode {
  /** What other calls name `opeId`. */
  id: number
  spaceId: number
  orgName?: string
  proName?: string
  /** 0 signed, 10 not yet. */
  orgState?: number
  /** 0 signed, 20 not yet. */
  proState?: number
  /** The user's role there; empty for who hasn't joined. */
  roleKey?: string
  childrenSize?: number
  memberCount?: number
  children?: SpaceNode[]
}

/** The channel of a space's governors, with all of them. */
export interface ManagerChannel {
  id: number
  groupId: number
  channelName: string
  type: number
  subType?: Id
  memberList?: { userId: number, headImage?: string, showNickName: string, role: number }[]
}
export const getManagerChannel = (space: { opeId: Id, spaceType: SpaceType, spaceId: Id }) =>
  post<ManagerChannel | null>('/v1-zanth/zanth-core-biz/channel/getManagerChannel', space)

/** Credentials that the user hasn't heard of yet. The back end tells each of them once. */
export const getNewCredentials = (spaceId: Id) =>
  get<{ credentialId: number, credentialType: number, credentialName: string }[] | null>(path`/v1-zanth/zanth-core-biz/credential/firstDisplay/space/${spaceId}`)

/** A part of a project that the user belongs to. Pages read more fields than these. */
export interface WorkUnit { id: number, spaceId: number, parentId: number, roleKey: string, customProName: string, memberCount: number }
export const getWorkUnits = (spaceId: Id) =>
  get<WorkUnit[] | null>(path`/v1-zanth/zanth-core-biz/app/new-pro/myJoinForNotIncludeInternalTaskGroup/${spaceId}`)
/** Also the groups for inner tasks. */
export const getAllWorkUnits = (spaceId: Id) => get<WorkUnit[] | null>(path`/v1-zanth/zanth-core-biz/app/new-pro/myJoin/${spaceId}`)

/** A space in the user's list. */
export interface SpaceListItem extends SpaceContent {
  spaceName: string
  /** How many people belong to it. */
  numbers: number
  /** The sign of an organisation's industry. */
  industryLogo?: string
  /** When the user was last there. */
  enterTime?: string | null
}
export const findSpaces = (query: Paging & { spaceType: string }) =>
  post<Rows<SpaceListItem>>('/v1-zanth/zanth-core-biz/app/digital-space/pageIndex', query)
/** Takes a space off the user's list. He stays in it. */
export const hideSpace = (id: Id) => put(path`/v1-zanth/zanth-core-biz/app/digital-space/hide/${id}`)

/** An organisation names the one above it, a project its industry and the capacity in which the user joins. */
export type NewSpace = { spaceName: string, spaceType: SpaceType, spaceId?: Id }
  & Partial<Pick<JoinIdentity, 'entId' | 'enterpriseId' | 'isInternal' | 'industryText'>> & { industryId?: Id }
export const createSpace = (space: NewSpace) => post<SpaceContent | null>('/v1-zanth/zanth-core-biz/app/digital-space/create', space)

/** A node with what stands below it, and the way there from the top. */
export interface SpaceBranch extends SpaceNode { breadcrumbPath?: { id: number, spaceId: number, nodeName: string }[] | null }
export const getOrgBranch = (opeId: Id) =>
  get<SpaceBranch | null>(path`/v1-zanth/zanth-core-biz/app/new-org/getTreeByOrgIdWithBreadcrumb/${opeId}`)
export const getProBranch = (spaceId: Id, opeId: Id) =>
  get<SpaceBranch | null>(path`/v1-zanth/zanth-core-biz/app/new-pro/getTreeByProIdWithBreadcrumb/${spaceId}/${opeId}`)

/** A position in a project with who holds it. */
export interface ProjectPost {
  id: number
  contractId: number
  postName: string
  userId: number
  userDid: string
  userInfoResp?: { showContractName: string, headImageUrl?: string | null, vitalityScore?: number | null } | null
}

/** The public face of a space. */
export interface SpaceCard extends SpaceContent {
  /** The charter. */
  spaceRegulation?: string
  governanceModelText?: string
  accessRuleText?: string
  /** 1: the space keeps its data to itself. */
  dataShare?: number
  memberCount?: number
  managerCount?: number
  entCount?: number
  industryCount?: number
  contractCount?: number
  lowerContractCount?: number
  newOrgTreeResp?: SpaceNode | null
  newProTreeResp?: SpaceNode | null
  /** For members of a project. */
  proPostList?: ProjectPost[] | null
}
type CardQuery = { spaceId?: Id, opeId?: Id, userId?: Id }
/** For members. */
export const getSpaceCard = (query: CardQuery) => post<SpaceCard | null>('/v1-zanth/zanth-core-biz/app/digital-space/detail', query)
/** For whoever has scanned it. */
export const getScannedCard = (query: CardQuery) => post<SpaceCard | null>('/v1-zanth/zanth-core-biz/app/digital-space/qr/detail', query)

/** With its code people join a node of a space. */
export interface JoinCode { qrCode: string, spaceId: number, opeId: number, spaceType: SpaceType, rootOpeId: number }
export const createJoinCode = (node: { spaceId?: Id, opeId?: Id }) =>
  post<JoinCode | null>('/v1-zanth/zanth-core-biz/app/digital-space-qr-code/create', node)

/** A lower organisation whose contract is still to be signed. */
export interface UnsignedOrganisation { opeId: number, spaceId: number, spaceName: string, createTime: string, entId?: number | null, rootOrgId: number }
export const getUnsignedOrganisations = (parent: { spaceId?: Id, opeId?: Id, industryId?: Id | null }) =>
  post<UnsignedOrganisation[] | null>('/v1-zanth/zanth-core-biz/app/new-org/listNotSigned', parent)
export const renameUnsignedOrganisation = (organisation: { spaceId: Id, opeId: Id, industryId?: Id | null, spaceName: string }) =>
  put('/v1-zanth/zanth-core-biz/app/new-org/updateNotSigned', organisation)
export const deleteUnsignedOrganisation = (organisation: { spaceId: Id, opeId: Id }) =>
  del('/v1-zanth/zanth-core-biz/app/new-org/deleteNotSigned', organisation)
