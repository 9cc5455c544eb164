/*
 * Covers the way from finding a user to being friends, and the blacklist beside it. A search or a
 * profile gives the user id that `applyForFriend` needs; the request it creates then has an id of
 * its own, by which it is approved, rejected or blocked.
 */
import { call, type Id, type Rows } from '@/common/call'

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

/**
 * The numbers skip 5, so they can't serve as positions in a gapless list.
 */
export const RequestStatus = { PENDING: 1, APPROVED: 2, REJECTED: 3, EXPIRED: 4, BLOCKED: 6 } as const
export type RequestStatus = typeof RequestStatus[keyof typeof RequestStatus]

/**
 * Carries both people, so a view must pick the other one: the sender of a received request, the
 * recipient of a sent one.
 */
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
  status: RequestStatus
}

/** A user as the profile page shows them. */
export interface PublicProfile {
  id: number
  nickName: string
  did?: string
  headImage?: string
  headImageThumb?: string
  isInBlacklist?: boolean
}

/**
 * ACTIVE is 0, so compare with the constant; a test for truth would take an active account for one
 * without a status. A ban is told apart from this, by `isBanned`.
 */
export const AccountStatus = { ACTIVE: 0, CANCELLED: 1 } as const
export type AccountStatus = typeof AccountStatus[keyof typeof AccountStatus]

export interface FoundUser {
  id: number
  nickName: string
  userName: string
  headImage?: string
  online?: boolean
  status: AccountStatus
  isBanned: boolean
  /** The phone number is answered only to someone who searched for exactly that number. */
  phone?: string
  email?: string
}

export const getProfile = call.get<{ id: Id }, PublicProfile>('/im/user/find/:id')
export const searchUsers = call.get<{ name: string }, FoundUser[]>('/im/user/search')

export const getFriends = call.get<void, Friend[]>('/im/friend/list')
export const deleteFriend = call.delete<{ id: Id }>('/im/friend/delete/:id')
export const setFriendRemark = call.put<{ friendId: Id, remarkNickName: string }, Friend>('/im/friend/update/remark')

/**
 * `isReceive` chooses between the requests that the user got and those that he sent.
 */
export const getFriendRequests = call.post<{ isReceive: boolean, current: number, size: number }, Rows<FriendRequest>>('/im/friend/request/page')
/** Answers with the stored request, whose `status` tells whether the other person still has to agree. */
export const applyForFriend = call.postOnce<{ friendId: Id, remark: string }, FriendRequest>('/im/friend/request/apply')
export const approveRequest = call.postOnce<{ id: Id }>('/im/friend/request/approve?id=:id')
export const rejectRequest = call.postOnce<{ id: Id }>('/im/friend/request/reject?id=:id')
export const blockRequest = call.postOnce<{ id: Id }>('/im/friend/request/blocking?id=:id')
export const unblockRequest = call.postOnce<{ id: Id }>('/im/friend/request/cancelBlocking?id=:id')

/**
 * Takes a user's id, whereas `blockRequest` takes a request's. Each has its own call that undoes
 * it.
 */
export const addToBlacklist = call.post<{ userId: Id }>('/im/blacklist/add?userId=:userId')
export const removeFromBlacklist = call.delete<{ userId: Id }>('/im/blacklist/remove?userId=:userId')
