import { del, get, path, post, put, $http } from '@/common/request'

/** One message of a chat. Content that isn't plain text is a JSON text: see `MediaContent` and the cards. */
export interface ChatMessage {
  /** Rises with time within private, group and system messages. */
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
  /** `MESSAGE_STATUS`. READED on an own message: the friend has read it, on another's: the user has. */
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

/** Everyone in a message's `atUserIds`. */
export const EVERYONE = -1

export interface Friend {
  id: number
  nickName: string
  remarkNickName?: string
  showNickName: string
  headImage?: string
  online?: boolean
  onlineWeb?: boolean
  onlineApp?: boolean
  deleted?: boolean
}

export interface FriendRequest {
  id: number
  sendId: number
  recvId: number
  sendNickName: string
  sendHeadImage: string
  recvNickName: string
  recvHeadImage: string
  remark: string
  applyTime: string
  /** `REQUEST_STATUS`; 6: blocked. */
  status: number
}

/** Leads from a group's chat to what its people work on: a contract, a discussion, else a space. */
export interface GroupChannel {
  id: number
  subType?: number
  conId?: number
  contractType?: string
  discussionId?: number
  discussStatus?: number
}

export interface ChatGroup {
  id: number
  name: string
  showGroupName?: string
  headImageThumb?: string
  isDnd?: boolean
  quit?: boolean
  topMessage?: ChatMessage | null
  /** Not every back end tells it. */
  channel?: GroupChannel
}

export interface GroupMember {
  userId: number
  showNickName: string
  headImage: string
  isManager: boolean
  quit: boolean
}

export interface NewMessage { type: number, content: string, tmpId?: string }
export interface NewGroupMessage extends NewMessage { groupId: number, atUserIds?: number[], receipt?: boolean }

/** A back end without this list must not end the login; the caller keeps what it has stored. */
export const getFriends = () => $http<Friend[]>({ url: '/v1-zanth/im/friend/list', isQuiet: true })
export const getFriendRequests = (data: { isReceive: boolean, current: number, size: number }, isQuiet?: boolean) =>
  $http<{ data: FriendRequest[], totalCount: number | string }>({ url: '/v1-zanth/im/friend/request/page', method: 'POST', data, isQuiet })
export const getGroups = () => $http<ChatGroup[]>({ url: '/v1-zanth/im/group/list', isQuiet: true })

export const getGroupMembers = (groupId: number | string) => get<GroupMember[]>(path`/v1-zanth/im/group/members/${groupId}`)

export type MessageKind = 'private' | 'group' | 'system'
/** Makes the server send every newer message by socket. */
export const pullOfflineMessages = (kind: MessageKind, cursor: number, isQuiet?: boolean) =>
  $http({ url: `/v1-zanth/im/message/${kind}/pullOfflineMessage?${kind === 'system' ? 'minSeqNo' : 'minId'}=${cursor}`, isQuiet })

export const sendPrivateMessage = (message: NewMessage & { recvId: number }) =>
  post<ChatMessage>('/v1-zanth/im/message/private/send', message)
export const sendGroupMessage = (message: NewGroupMessage) => post<ChatMessage>('/v1-zanth/im/message/group/send', message)

/** Both answer with the messages before `maxId`, the oldest first. */
export const getPrivateHistory = (friendId: number, maxId: number, size: number) =>
  get<ChatMessage[]>('/v1-zanth/im/message/private/history', { friendId, maxId, size })
export const getGroupHistory = (groupId: number, maxId: number, size: number) =>
  get<ChatMessage[]>('/v1-zanth/im/message/group/history', { groupId, maxId, size })

export const recallMessage = (kind: 'private' | 'group', id: number) => del(path`/v1-zanth/im/message/${kind}/recall/${id}`)

export const readPrivateMessages = (friendId: number) => put(`/v1-zanth/im/message/private/readed?friendId=${friendId}`)
export const readGroups = (groupIds: number[]) => put('/v1-zanth/im/message/group/readedByGroupIds', { groupIds })
export const getServerTime = () => get<number>('/v1-zanth/im/message/group/getServerTimestamp')

export interface CallInfo { isChating: boolean, userInfos?: unknown[] }
export const getGroupCall = (groupId: number) => get<CallInfo>(`/v1-zanth/im/webrtc/group/info?groupId=${groupId}`)
export const getPrivateCall = (uid: number) => get<CallInfo>(`/v1-zanth/im/webrtc/private/info?uid=${uid}`)
