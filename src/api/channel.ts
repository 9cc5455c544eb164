import { call, type Id } from '@/common/call'
import type { SpacePlace } from './space'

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

/** The channel of a space's governors, with all of them. */
export interface ManagerChannel {
  id: number
  groupId: number
  channelName: string
  type: number
  subType?: Id
  memberList?: { userId: number, headImage?: string, showNickName: string, role: number }[]
}
export const getManagerChannel = call.post<SpacePlace, ManagerChannel | null>('/zanth-core-biz/channel/getManagerChannel')
