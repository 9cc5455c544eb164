import type { Id } from '@/common/call'
import type { ArchivedMessage } from './chatArchive'

export const chatTypes = ['PRIVATE', 'GROUP', 'SYSTEM'] as const
export type ChatType = typeof chatTypes[number]
export interface ChatKey { type: ChatType, targetId: number | string }
export interface ChatInfo extends ChatKey { showName: string, headImage?: string, isDnd?: boolean }

export const keyOf = ({ type, targetId }: ChatKey) => `${type}-${targetId}`
/** What names a chat in links, out of its record. */
export const toKey = ({ type, targetId }: ChatKey): ChatKey => ({ type, targetId })

export interface Chat extends ChatInfo {
  unreadCount: number
  /** The chat has left the lists. */
  delete: boolean
  lastSendTime: number
  lastContent: string
  sendNickName: string
  /** The newest messages, the oldest first. Empty until the chat is opened. */
  messages: ArchivedMessage[]
  atMe: boolean
  atAll: boolean
  /** The sort key of the chat list: the time of the last message, or of moving the chat to the top. */
  orderTime: number
  /** What the last opener has told of the group's channel. */
  channelData?: ChannelData
  /** The friend has read the user's messages up to this id. */
  readUpTo: number
  /** The last message that the user has read, while the back end doesn't know of it yet; otherwise 0. */
  unreportedRead: number
  /** The user has deleted the messages up to this one from the device. */
  clearedUpTo: number
}

/** What the people of a chat do together. It decides how the chat page shows it. */
export const ChatScene = { DISCUSSION: 1, CONTRACT: 2, VOTE: 3, SPACE: 4, PRIVATE: 5 } as const
export type ChatScene = typeof ChatScene[keyof typeof ChatScene]

/** The channel or discussion through which a chat was entered. */
export interface ChannelData {
  id?: number
  groupId?: number
  channelName?: string
  /** A `ChannelType`. */
  type?: number
  subType?: Id
  conId?: Id
  contractType?: string
  discussionId?: number
  status?: number
  discussStatus?: number
}

const isChannelField: Record<keyof ChannelData, true> = {
  id: true,
  groupId: true,
  channelName: true,
  type: true,
  subType: true,
  conId: true,
  contractType: true,
  discussionId: true,
  status: true,
  discussStatus: true,
}
export const channelFields = Object.keys(isChannelField) as (keyof ChannelData)[]
