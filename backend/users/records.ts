import type { UserInfo } from '@/api/user'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    users: User
    sessions: Session
    smsCodes: SmsCode
  }
}

/** What of a user's record the app may read stands in `UserInfo`. */
export interface User extends Row {
  phoneNo: string
  passwordHash: string
  securityPasswordHash: string
  nickName: string
  realName: string
  headImageUrl: string
  did: string
  /** Made, but not saved by the app yet. */
  newDid?: string
  authStatus: number
  vitalityScore: number
  entName: string
  createTime: string
  hasBindInviteCode: boolean
  deleted: boolean
  isBanned: boolean
  changes?: Partial<UserInfo>
}

export interface Session extends Row {
  userId: number
  accessToken: string
  refreshToken: string
  /** The refresh token before. The answer with the new one can be lost, so it counts until the new login is used. */
  formerToken: string
  expires: number
}

export interface SmsCode extends Row { phoneNo: string, code: string, purpose: number, time: number }
