import { call } from '@/common/call'
import type { LoginInfo } from '@/common/login'
import type { Envelope } from '@/common/answers'
import type { CarrierProof } from '@/platform/carrier'
import type { SmsPurpose } from './account'

export const LoginType = { PASSWORD: 1, SMS_CODE: 2, CARRIER: 3 } as const
export type LoginType = typeof LoginType[keyof typeof LoginType]

export interface LoginForm { userName: string, password: string, code: string }

/** The carrier's login carries the proof that the phone holds this number. A number without an account gets the whole envelope. */
export const login = call.postOnce<LoginForm & { loginType: LoginType } & Partial<CarrierProof>, LoginInfo | Envelope<null>>('/user/login')
export const loginOut = call.post<void, boolean>('/user/loginOut')
export const sendSmsVerifyCode = call.post<{ phoneNo: string, sendMsgPlace: SmsPurpose }>('/user/sendSmsVerifyCode')
export const forgetPassword = call.postOnce<{ phoneNo: string, code: string, password: string }, boolean>('/user/forgetPassword')
export const bindInviteCode = call.post<{ invitationCode: string }, boolean>('/user/bindInviteCode')

/** Signs in the web console that shows this code. */
export const activateAuthCode = call.postOnce<{ authCode: string }, boolean>('/user/app/authCode/active')
