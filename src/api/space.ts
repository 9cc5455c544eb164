import { call, type Id, type Paging, type Rows } from '@/common/call'

export const SpaceType = { ORGANISATION: 0, PROJECT: 1, ENTERPRISE: 2 } as const
export type SpaceType = typeof SpaceType[keyof typeof SpaceType]
/** The same codes as texts, as invitations carry them. */
export const SpaceTypeText = {
  ORGANISATION: `${SpaceType.ORGANISATION}`,
  PROJECT: `${SpaceType.PROJECT}`,
  ENTERPRISE: `${SpaceType.ENTERPRISE}`,
} as const
export type SpaceTypeText = `${SpaceType}`
export const spaceTypeNames: Record<SpaceType, string> = { [SpaceType.ORGANISATION]: '组织', [SpaceType.PROJECT]: '项目', [SpaceType.ENTERPRISE]: '企业' }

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
export const governanceModelNames: Record<GovernanceModel, string> = {
  [GovernanceModel.GOVERNOR_DECIDES]: '治理人决断',
  [GovernanceModel.GOVERNORS_VOTE]: '治理人共识',
  [GovernanceModel.MEMBERS_VOTE]: '全员共识',
}

/** Who lets a new member in. */
export const AccessRule = { FREE: 0, ANY_GOVERNOR: 1, NAMED_APPROVERS: 2 } as const
export type AccessRule = typeof AccessRule[keyof typeof AccessRule]
export const accessRuleNames: Record<AccessRule, string> = {
  [AccessRule.FREE]: '自由加入',
  [AccessRule.ANY_GOVERNOR]: '任意治理人同意',
  [AccessRule.NAMED_APPROVERS]: '指定成员审批',
}

/** The field `isModify`: whether a change of the space's settings is being voted on. */
export const SettingsChange = { NONE: 0, PENDING: 1 } as const

/** The code of the refusal that somebody gets who has been removed from the space. */
export const NO_LONGER_MEMBER = 71030

/** Names one node of a space: an organisation, an enterprise, or a work unit of a project. */
export interface SpacePlace { spaceId: Id, opeId: Id, spaceType: SpaceType | string }

/** A space as the user sees it. Whoever opens a space may know only its first three fields; its home loads the rest. */
export interface SpaceContent {
  id: number
  /** The node of the space's structure to which the user belongs. In a project that is the root. */
  opeId: number
  spaceType: SpaceType
  rootOpeId?: number
  spaceName?: string
  spaceImg?: string
  did?: string
  /** The user's role at `opeId`, and at the root of a project. */
  roleKey?: Role | ''
  rootRoleKey?: Role | ''
  /** The user holds the tool that creates: lower organisations, work units, or an enterprise's position contracts. */
  toolOccupantBoo?: boolean
  isModify?: number
  spaceState?: number
  /** The state of the user's own real-name verification. */
  authStatus?: number
  /** The name of the node, which for an enterprise is its registered name. */
  opeName?: string
  industryId?: number | null
  industryText?: string
  /** The industries that the space has joined. */
  industryIdSet?: number[]
  /** The enterprise that runs an organisation, and signs its position contracts. */
  industryEntId?: number | null
  isInternal?: Capacity
}

/** Whether the user belongs to any space. */
export const hasSpace = call.get<void, boolean>('/zanth-core-biz/app/digital-space/existSpace')
export const getSpaceContent = call.get<{ spaceId: Id }, SpaceContent>('/zanth-core-biz/app/digital-space/content/:spaceId')

/** An `entId` is the id of the enterprise's node. */
export interface Enterprise { id: number, spaceId: number, name: string }
export const getEnterprise = call.get<{ entId: Id }, Enterprise>('/zanth-core-biz/app/new-ent/get/:entId')

/** A space in the user's list. */
export interface SpaceListItem extends SpaceContent {
  spaceName: string
  /** The number of members. */
  numbers: number
  /** The logo of an organisation's industry. */
  industryLogo?: string
  /** The time of the user's last visit. */
  enterTime?: string | null
}
export const findSpaces = call.post<Paging & { spaceType: SpaceType | string }, Rows<SpaceListItem>>('/zanth-core-biz/app/digital-space/pageIndex')
/** Takes a space off the user's list without ending his membership. */
export const hideSpace = call.put<{ id: Id }>('/zanth-core-biz/app/digital-space/hide/:id')

export interface NewSpace {
  spaceName: string
  spaceType: SpaceType
  /** An organisation names the one above it. */
  spaceId?: Id
  /** A project names its industry, and the identity under which the user joins it. */
  industryId?: Id
  industryText?: string
  entId?: number
  enterpriseId?: number
  isInternal?: Capacity
}
export const createSpace = call.postNew<NewSpace, SpaceContent | null>('/zanth-core-biz/app/digital-space/create')

/** A node of an organisation or project with its children. Names and states differ by the kind of space. */
export interface SpaceNode {
  /** Other calls name this id `opeId`. */
  id: number
  spaceId: number
  orgName?: string
  proName?: string
  /** `SpaceState.NORMAL` once signed, before that UNSIGNED for an organisation and UNIT_UNSIGNED for a work unit. */
  orgState?: number
  proState?: number
  /** The user's role there; empty when he hasn't joined. */
  roleKey?: string
  childrenSize?: number
  memberCount?: number
  children?: SpaceNode[]
}

/** A node with its children and its path from the root. */
export interface SpaceBranch extends SpaceNode { breadcrumbPath?: { id: number, spaceId: number, nodeName: string }[] | null }
export const getOrgBranch = call.get<{ opeId: Id }, SpaceBranch | null>('/zanth-core-biz/app/new-org/getTreeByOrgIdWithBreadcrumb/:opeId')
export const getProBranch = call.get<{ spaceId: Id, opeId: Id }, SpaceBranch | null>('/zanth-core-biz/app/new-pro/getTreeByProIdWithBreadcrumb/:spaceId/:opeId')

/** A part of a project that the user belongs to. */
export interface WorkUnit { id: number, spaceId: number, parentId: number, roleKey: Role, customProName: string, memberCount: number, proPartyId?: number }
export const getWorkUnits = call.get<{ spaceId: Id }, WorkUnit[] | null>('/zanth-core-biz/app/new-pro/myJoinForNotIncludeInternalTaskGroup/:spaceId')
/** Includes the groups for internal tasks. */
export const getAllWorkUnits = call.get<{ spaceId: Id }, WorkUnit[] | null>('/zanth-core-biz/app/new-pro/myJoin/:spaceId')
