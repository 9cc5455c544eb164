import { call, type Id } from '@/common/call'
import type { DiscussStatus } from './discussion'
import type { SpacePlace, SpaceType } from './space'

export const ChannelType = {
  SPACE: 0,
  PROJECT_CONTRACT: 1,
  ENTERPRISE_POSITION: 3,
  ORGANISATION_CONTRACT: 4,
  ORGANISATION_POSITION: 5,
  DISCUSSION: 6,
} as const
export type ChannelType = typeof ChannelType[keyof typeof ChannelType]

/** The kinds of space channels. The first two follow the memberships by themselves. */
export const ChannelSubType = { ALL_MEMBERS: 0, GOVERNORS: 1, CUSTOM: 2 } as const
export type ChannelSubType = typeof ChannelSubType[keyof typeof ChannelSubType]

/** The badge on a person's avatar outside contracts. */
export const PersonBadge = { INITIATOR: 1, AGENT: 5, AUTHORIZER: 6, MANAGER: 7 } as const
export type PersonBadge = typeof PersonBadge[keyof typeof PersonBadge]

/** The channel of a space's governors, with all of them. */
export interface ManagerChannel {
  id: number
  groupId: number
  channelName: string
  type: number
  subType?: Id
  memberList?: { userId: number, headImage?: string, showNickName: string, role: PersonBadge }[]
}
export const getManagerChannel = call.post<SpacePlace, ManagerChannel | null>('/zanth-core-biz/channel/getManagerChannel')

export interface Channel {
  id: number
  channelName: string
  type: ChannelType
  subType: ChannelSubType
  groupId: number
  groupName: string
  memberCount: number
  /** The user is in it. */
  joined: boolean
  spaceId?: number
  spaceType: SpaceType
  opeId: number
  rootOpeId: number
  /** The contract of a contract's channel. */
  conId?: number
  /** The discussion of a discussion's channel, and its state. */
  discussionId?: number
  status?: DiscussStatus
}

export const maxChannelNameLength = 20

/** What is wrong with a channel's name, or nothing. */
export function findChannelNameFault(name: string): string | undefined {
  if (!name) return '请完善您的频道名称'
  if (!/^[a-zA-Z0-9\u4E00-\u9FA5]{1,20}$/.test(name)) return '频道名称：20个字符以内的中文、英文或数字，请重新输入'
}

type AtNode = Omit<SpacePlace, 'spaceId'>
/** `spaceChannel` false asks for a project's work groups, and `joined` true for the user's own channels only. */
export type ChannelFilter = AtNode & { spaceId?: Id, rootOpeId?: Id, type: Id, spaceChannel?: boolean, joined?: boolean }

export const findChannels = call.get<ChannelFilter, Channel[] | null>('/zanth-core-biz/channel/listByType')
export const getChannel = call.get<{ id: Id }, Channel>('/zanth-core-biz/channel/getById/:id')
export const createChannel = call.postNew<AtNode & Pick<Channel, 'channelName' | 'type' | 'subType'> & { rootOpeId?: Id }, Channel>(
  '/zanth-core-biz/channel/createChannel',
)
export const updateChannel = call.post<{ id: Id, channelName: string, opeId: Id }>('/zanth-core-biz/channel/updateChannel')
export const dissolveChannel = call.postOnce<{ id: Id }>('/zanth-core-biz/channel/disbandedChannel/:id')

export interface ChannelCandidate { userId: number, userNickName: string, headImage: string }
/** `isManager` marks the promoter of a discussion. Some back ends list former members too, marked `quit`. */
export interface ChannelMember extends ChannelCandidate { channelId: number, isManager: boolean, quit?: boolean }

export const getChannelMembers = call.get<{ id: Id }, ChannelMember[] | null>('/zanth-core-biz/channel/getChannelMember/:id')
export const getChannelCandidates = call.post<AtNode, ChannelCandidate[] | null>('/zanth-core-biz/channel/getChannelInviteMember')
/** It only adds: members who are left out of the list stay. */
export const addChannelMembers = call.post<{ id: Id, memberList: { userId: number }[] }>('/zanth-core-biz/channel/addMember')
export const removeChannelMembers = call.post<{ id: Id, userIdList: number[] }>('/zanth-core-biz/channel/removeMember')
