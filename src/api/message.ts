import { call } from '@/common/call'

/** The `type` of a chat message, of a socket frame about messages, and of a push notification. */
export const MessageType = {
  TEXT: 0,
  IMAGE: 1,
  FILE: 2,
  AUDIO: 3,
  VIDEO: 4,
  RECALL: 10,
  READ: 11,
  RECEIPT: 12,
  TIP_TIME: 20,
  TIP_TEXT: 21,
  LOADING: 30,
  USER_BANNED: 50,
  USER_UNREG: 51,
  SYSTEM_MESSAGE: 53,
  FRIEND_REQ_APPLY: 80,
  FRIEND_REQ_APPROVE: 81,
  FRIEND_REQ_REJECT: 82,
  FRIEND_REQ_RECALL: 83,
  FRIEND_NEW: 84,
  FRIEND_DEL: 85,
  FRIEND_ONLINE: 86,
  GROUP_NEW: 90,
  GROUP_DEL: 91,
  GROUP_TOP_MESSAGE: 92,
  RTC_SETUP_VOICE: 100,
  RTC_SETUP_VIDEO: 101,
  RTC_GROUP_SETUP: 200,
  MSG_CARD_CONTRACT: 300,
  MSG_CARD_CONTRACT_AMEND: 301,
  MSG_CARD_RULE_AMEND: 302,
  MSG_CARD_DISCUSS_VOTE: 303,
  MSG_CARD_DISCUSS_SCORE: 304,
  MSG_CARD_DISCUSS_FORM: 305,
} as const

/** The `type` of a frame that is no message: something new waits in the to-do centre. */
export const TODO_SIGNAL = 306

const inRange = (from: number, to: number) => (type: number): boolean => type >= from && type < to

/** The classes of message types. */
export const messageClass = {
  isNormal: inRange(0, 10),
  isStatus: inRange(10, 20),
  isTip: inRange(20, 30),
  isAction: inRange(40, 50),
  isRtcPrivate: inRange(100, 200),
  isRtcGroup: inRange(200, 300),
  isCardGroup: inRange(300, 310),
}

/** An own message is READ when the friend has read it, any other when the user has. */
export const MessageStatus = { UNSENT: 0, SENT: 1, RECALLED: 2, READ: 3 } as const

/** One message of a chat. Content that isn't plain text is a JSON text: see `MediaContent` and the cards. */
export interface ChatMessage {
  /** Ids grow with time. Private, group and system messages each have their own sequence. */
  id: number
  /** Made by the sender, so that a message that is sent again is stored once. */
  tmpId?: string
  type: number
  content: string
  sendId: number
  sendNickName?: string
  sendHeadImage?: string
  recvId?: number
  groupId?: number
  sendTime: number
  /** A `MessageStatus`. */
  status: number
  selfSend?: boolean
  atUserIds?: number[]
  /** The sender asks the group's members to confirm that they have read it. */
  receipt?: boolean
  receiptOk?: boolean
  readedCount?: number
  /** Place of a system message in its own sequence. */
  seqNo?: number
}

export interface ImageContent { originUrl: string, thumbUrl: string, width?: number, height?: number }
export interface VideoContent { videoUrl: string, coverUrl: string, duration?: number, width?: number, height?: number }
export interface FileContent { name: string, size: number, url: string }
export interface AudioContent { duration: number, url: string }

/** In a message's `atUserIds`, this id mentions all members. */
export const EVERYONE = -1

export interface NewMessage { type: number, content: string, tmpId?: string }
export interface NewGroupMessage extends NewMessage { groupId: number, atUserIds?: number[], receipt?: boolean }

export const sendPrivateMessage = call.post<NewMessage & { recvId: number }, ChatMessage>('/im/message/private/send')
export const sendGroupMessage = call.post<NewGroupMessage, ChatMessage>('/im/message/group/send')

/** How long after its sending a message can be recalled, in milliseconds. */
export const RECALL_TIME = 2 * 60_000
export const recallPrivateMessage = call.delete<{ id: number }>('/im/message/private/recall/:id')
export const recallGroupMessage = call.delete<{ id: number }>('/im/message/group/recall/:id')

/** A pull makes the server send every message after `minId` by socket, between two LOADING frames. */
export const pullPrivateMessages = call.get<{ minId: number }>('/im/message/private/pullOfflineMessage')
export const pullGroupMessages = call.get<{ minId: number }>('/im/message/group/pullOfflineMessage')

/** Asks for the last `size` messages before `maxId`. They are answered with the oldest first. */
interface HistoryQuery { maxId: number, size: number }
export const getPrivateHistory = call.get<HistoryQuery & { friendId: number }, ChatMessage[]>('/im/message/private/history')
export const getGroupHistory = call.get<HistoryQuery & { groupId: number }, ChatMessage[]>('/im/message/group/history')

/** `maxId` is the last message that the user has seen. Without it, everything that the server holds counts as read. */
export const markPrivateChatRead = call.put<{ friendId: number, maxId?: number }>('/im/message/private/readed?friendId=:friendId')
export const markGroupsRead = call.put<{ groupIds: number[], maxId?: number }>('/im/message/group/readedByGroupIds')

export const getServerTime = call.get<void, number>('/im/message/group/getServerTimestamp')

/** The state of a voice or video call. */
export interface CallInfo { isChating: boolean, userInfos?: unknown[] }
export const getGroupCall = call.get<{ groupId: number }, CallInfo>('/im/webrtc/group/info')
export const getPrivateCall = call.get<{ uid: number }, CallInfo>('/im/webrtc/private/info')
