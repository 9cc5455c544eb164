import type { ChannelSubType, ChannelType } from '@/api/channel'
import type { JoinAnswer } from '@/api/joining'
import type { ChangeDetail } from '@/api/memberTool'
import type { AccessRule, Capacity, GovernanceModel, Role, SpaceState, SpaceType } from '@/api/space'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    spaces: Space
    nodes: Node
    memberships: Membership
    memberChanges: MemberChange
    channels: Channel
    joinCodes: JoinCode
    applications: Application
    invitations: Invitation
    sharingConsents: SharingConsent
  }
}

declare module '../core/events.ts' {
  /** Most are emitted after the record has changed. Someone who leaves a work unit may still be in its project. */
  interface Events {
    memberJoined: { membership: Membership }
    /** Also when a temporary member becomes a full one, or an external member an employee. */
    roleChanged: { membership: Membership, formerRole: Role }
    memberLeft: { membership: Membership }
    /** Emitted before anything of it is written, so that a listener can refuse. */
    nodeRenaming: { node: Node, name: string }
  }
}

export interface Space extends Row {
  kind: SpaceType
  name: string
  picture: string
  did: string
  industryId?: number
  state: SpaceState
  introduction: string
  regulation: string
  governanceModel: GovernanceModel
  accessRule: AccessRule
  /** Who admits new members under `AccessRule.NAMED_APPROVERS`. */
  approverIds: number[]
  isDataShared: boolean
  /** A change of the settings is being voted on. */
  isModify: boolean
  /** An enterprise's authorised person, who had it authenticated. */
  authPersonId?: number
  /** The enterprise that runs a top organisation and all those below it. */
  operatorEntId?: number
}

/** One organisation, work unit or enterprise. Its id is the `opeId` of every call, and an enterprise's is its `entId`. */
export interface Node extends Row {
  spaceId: number
  /** 0 at the top of a tree. */
  parentId: number
  rootId: number
  name: string
  isSigned: boolean
  createTime: number
  /** A group for internal tasks, below a work unit. */
  isTaskGroup?: boolean
}

/** For whom someone works in a space: the enterprise that employs him, or the one through which natural persons are paid. */
export interface Identity { isInternal: Capacity, entId: number }

/** Written only by the functions of `memberships.ts`, apart from the two fields about the user's own list of spaces. */
export interface Membership extends Row, Identity {
  userId: number
  nodeId: number
  spaceId: number
  role: Role
  joinTime: number
  enterTime?: number
  isHidden: boolean
}

/** One line of a node's change log. `byId` invited the member or proposed the change. */
export interface MemberChange extends Row { spaceId: number, nodeId: number, userId: number, detail: ChangeDetail, byId?: number, time: number }

export interface Channel extends Row { nodeId: number, spaceId: number, groupId: number, name: string, type: ChannelType, subType: ChannelSubType }

export interface JoinCode extends Row {
  nodeId: number
  code: string
  /** Anybody can make a code. It admits people without approval only while its maker belongs to the node. */
  byId: number
}

/** Someone wants to join a node of a space. */
export interface Application extends Row { userId: number, nodeId: number, identity: Identity, answer?: JoinAnswer }

export interface Invitation extends Row { userId: number, nodeId: number, byId: number, answer?: JoinAnswer }

/** A natural person has accepted an industry's agreement on being paid through the service enterprise. */
export interface SharingConsent extends Row { userId: number, industryId: number }
