import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    spaces: Space
    nodes: Node
    memberships: Membership
    channels: Channel
    credentials: Credential
    joinCodes: JoinCode
    qrContents: QrContent
    applications: Application
    invitations: Invitation
    sharingConsents: SharingConsent
    roleVotes: RoleVote
  }
}

/** 0 organisation, 1 project, 2 enterprise. */
export type Kind = 0 | 1 | 2

export type Role = 'MANAGER' | 'USER' | 'TEMPORARY_USER' | 'TEMPORARY_MANAGER'

export interface Space extends Row {
  kind: Kind
  name: string
  picture: string
  did: string
  industryId?: number
  /** Projects: 0 normal, 1 at risk. Organisations: 10 still signing. Enterprises: 0, 30, 31, 33 by their authentication. */
  state: number
  introduction: string
  regulation: string
  /** Who scans the card joins at once, or a governor decides. */
  needsApproval: boolean
  isDataShared: boolean
  /** A change of the settings is being voted on. */
  isModify: boolean
}

/** One organisation, work unit or enterprise. Its id is the `opeId` of every call. */
export interface Node extends Row { spaceId: number, parentId: number, rootId: number, name: string, isSigned: boolean, createTime: number }

export interface Membership extends Row {
  userId: number
  nodeId: number
  spaceId: number
  role: Role
  /** 0 as an employee, 1 as a natural person. */
  isInternal: 0 | 1
  joinTime: number
  enterTime?: number
  isHidden: boolean
}

export interface Channel extends Row { nodeId: number, spaceId: number, groupId: number, name: string, type: number, subType: number }

/** Told to its owner once. 1 admission, 2 governance, 3 operation. */
export interface Credential extends Row { userId: number, spaceId: number, type: 1 | 2 | 3, isAnnounced: boolean }

export interface JoinCode extends Row {
  nodeId: number
  code: string
  /** Made by someone who is no formal member: it admits nobody without a governor. */
  isOutsiders: boolean
}

export interface QrContent extends Row { qrContent: string }

/** In which capacity someone joins: as an employee of an enterprise (0) or as a natural person (1). */
export interface Identity { isInternal?: 0 | 1, entId?: number, enterpriseId?: number }

/** Someone wants to join a node of a space. */
export interface Application extends Row, Identity { userId: number, nodeId: number, answer?: 'agreed' | 'refused' }

export interface Invitation extends Row { userId: number, nodeId: number, byId: number, answer?: 'agreed' | 'refused' }

/** Who may give their earnings into the hands of the service enterprise, by industry. */
export interface SharingConsent extends Row { userId: number, industryId: number }

/** Whether a member becomes a governor; the governors decide by majority. */
export interface RoleVote extends Row { nodeId: number, targetId: number, answers: { [userId: number]: 1 | 2 }, expires: number }
