import { call, type Id } from '@/common/call'
import type { ChatMessage } from './message'

/** The channel that a group belongs to: that of a contract, of a discussion, or else of a space. */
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
  /** Its first manager, whom the others can't dismiss. */
  ownerId?: number
  showGroupName?: string
  headImageThumb?: string
  isDnd?: boolean
  quit?: boolean
  topMessage?: ChatMessage | null
  /** A back end may leave the channel out; the chat then opens as it was last opened. */
  channel?: GroupChannel
}

export interface GroupMember {
  userId: number
  showNickName: string
  headImage: string
  isManager: boolean
  quit: boolean
  online?: boolean
}

export const getGroups = call.get<void, ChatGroup[]>('/im/group/list')
export const getGroup = call.get<{ id: Id }, ChatGroup>('/im/group/find/:id')
/** Former members are listed too, marked `quit`. */
export const getGroupMembers = call.get<{ id: Id }, GroupMember[]>('/im/group/members/:id')

export const renameGroup = call.post<{ id: Id, name: string }, boolean>('/im/group/updateGroupName')
export const inviteToGroup = call.post<{ groupId: Id, friendIds: Id[] }>('/im/group/invite')
export const addGroupManagers = call.post<{ groupId: Id, userIds: Id[] }>('/im/group/manager/add')
export const removeGroupManagers = call.post<{ groupId: Id, userIds: Id[] }>('/im/group/manager/remove')
export const quitGroup = call.deleteOnce<{ id: Id }>('/im/group/quit/:id')
/** A manager dissolves the group by this call. The answering side of a business talk only leaves it. */
export const deleteGroup = call.deleteOnce<{ id: Id }>('/im/group/delete/:id')
