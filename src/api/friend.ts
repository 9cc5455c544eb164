import { del, get, path, post, put } from '@/common/request'
import type { Friend, FriendRequest } from './im'

type Id = number | string

/** Someone as their profile shows them. */
export interface Profile {
  id: number
  nickName: string
  did?: string
  headImage?: string
  headImageThumb?: string
  isInBlacklist?: boolean
}
export interface FoundUser {
  id: number
  nickName: string
  userName: string
  headImage?: string
  online?: boolean
  /** 1: the account is cancelled. */
  status: number
  isBanned: boolean
  /** Only for who knows it already. */
  phone?: string
  email?: string
}

export const getProfile = (id: Id) => get<Profile>(path`/v1-zanth/im/user/find/${id}`)
export const searchUsers = (name: string) => get<FoundUser[]>('/v1-zanth/im/user/search', { name })

/** The request that is stored; `status` tells whether the other person still has to agree. */
export const applyForFriend = (friendId: Id, remark: string) =>
  post<FriendRequest>('/v1-zanth/im/friend/request/apply', { friendId, remark })
export type RequestAnswer = 'approve' | 'reject' | 'blocking' | 'cancelBlocking'
export const answerFriendRequest = (id: Id, answer: RequestAnswer) =>
  post(`/v1-zanth/im/friend/request/${answer}?id=${encodeURIComponent(id)}`)

export const deleteFriend = (id: Id) => del(path`/v1-zanth/im/friend/delete/${id}`)
export const setFriendRemark = (friendId: Id, remarkNickName: string) =>
  put<Friend>('/v1-zanth/im/friend/update/remark', { friendId, remarkNickName })

export const addToBlacklist = (userId: Id) => post(`/v1-zanth/im/blacklist/add?userId=${encodeURIComponent(userId)}`)
export const removeFromBlacklist = (userId: Id) => del(`/v1-zanth/im/blacklist/remove?userId=${encodeURIComponent(userId)}`)
