import { call } from '@/common/call'
import type { Region } from './region'

/** Whether the person behind the account has passed the real-name check. */
export const AuthStatus = { UNVERIFIED: 0, VERIFIED: 2 } as const
/** The name that the user goes by in organisation spaces. */
export const NameType = { NICKNAME: 1, REAL_NAME: 2 } as const
export const Sex = { MALE: 0, FEMALE: 1 } as const

/** What the user can change by himself. */
export interface Profile extends Region {
  did: string
  nickName: string
  realName: string
  headImageUrl: string
  dsUserNameType: number
  sex: number
  signature: string
}

export interface UserInfo extends Profile {
  id: number
  /** The name under which the user signs and talks in contracts. */
  showContractName: string
  headImageThumb: string
  hasSetPassword: boolean
  hasSetSecurityPassword: boolean
  authStatus: number
  /** In percent. */
  vitalityScore: number
  reputationScore?: number
  creditScore?: number
  popularityScore?: number
  createTime: string
  /** What the user is called in enterprise, organisation and project spaces. */
  entName: string
  orgName: string
  projName: string
  userName: string
  email: string
  phoneNo: string
  phoneNoDesensitize: string
  realNameDesensitize: string
  idCardNoDesensit: string
  /** Friend requests wait for the user's answer. */
  isManualApprove: boolean
  deleted: boolean
  isBanned: boolean
}

export const getUserInfo = call.get<void, UserInfo>('/user/app/getUserInfo')
export const updateUserInfo = call.post<Partial<Profile>>('/user/app/updateUserInfo')
export const generateDid = call.post<void, string>('/user/did/app/generateDid')

/** The fields that a user's card shows to others. */
export type CardUser = Pick<UserInfo, 'id' | 'did' | 'nickName' | 'realName' | 'headImageUrl' | 'createTime' | 'vitalityScore'> & Partial<UserInfo>
export const getUserByPhone = call.get<{ phone: string }, CardUser | null>('/user/app/getUserByPhone')
export const getUserByDid = call.get<{ did: string }, CardUser | null>('/user/app/getUserByDid')
