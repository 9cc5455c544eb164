import type { SmsPurpose } from '@/api/account'
import type { Profile, UserInfo } from '@/api/user'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    users: User
    sessions: Session
    captchas: Captcha
    verificationCodes: VerificationCode
  }
}

declare module '../core/events.ts' {
  interface Events {
    /** Emitted once nothing holds the account any more, while its name still stands. */
    accountCancelled: { userId: number }
    /** Someone goes by another nickname or picture. */
    profileChanged: { userId: number }
  }
}

export interface Password {
  /** The salt and the scrypt hash, joined by a colon. */
  hash: string
  /** When it was typed wrongly since it was last typed rightly. */
  wrongTries: number[]
}

export interface User extends Row, Omit<Profile, 'headImageUrl'> {
  /** The address of the picture that he has chosen. */
  picture: string
  phoneNo: string
  userName: string
  email: string
  loginPassword?: Password
  securityPassword?: Password
  /** The DID that was made for this user, until the app saves it as his `did`. */
  newDid?: string
  authStatus: number
  /** The number itself is not kept. */
  idCardNoDesensit: string
  vitalityScore: number
  /** The three scores on the DID card. A new account has none. */
  scores?: Pick<UserInfo, 'reputationScore' | 'creditScore' | 'popularityScore'>
  createTime: string
  isManualApprove: boolean
  messageSwitch: boolean
  hasBindInviteCode: boolean
  deleted: boolean
  isBanned: boolean
}

/** A right security password, or a right SMS code for resetting one of the two passwords. */
export type ProofKind = 'securityPassword' | 'loginPasswordCode' | 'securityPasswordCode'

export interface Session extends Row {
  userId: number
  accessToken: string
  refreshToken: string
  /** The previous refresh token. The answer with the new one can get lost, so this one counts until the new access token is used. */
  formerToken: string
  expires: number
  /** Until when each unused proof counts. */
  proofs: Partial<Record<ProofKind, number>>
}

export interface Captcha extends Row { captchaId: string, digits: string, expires: number }

export type CodePurpose = SmsPurpose | 'email' | 'registration'

export interface VerificationCode extends Row {
  /** A phone number or an e-mail address. */
  receiver: string
  purpose: CodePurpose
  code: string
  time: number
  /** Falls to 0 when the code is used or replaced. */
  triesLeft: number
}
