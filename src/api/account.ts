import { call } from '@/common/call'

/** What an SMS code is for (`sendMsgPlace`). A code works for its own purpose only. */
export const SmsPurpose = { SIGN_IN: 0, LOGIN_PASSWORD: 1, SECURITY_PASSWORD: 2, FORGOTTEN_PASSWORD: 3, CANCELLATION: 5 } as const
export type SmsPurpose = typeof SmsPurpose[keyof typeof SmsPurpose]

/** Sends a code to the phone of the signed-in user. */
export const sendNoPhoneSmsCode = call.post<{ sendMsgPlace: SmsPurpose }>('/user/app/sendNoPhoneSmsCode')
/** The back end remembers a right code for the reset that follows, which carries none. */
export const checkNoPhoneSmsCode = call.postOnce<{ sendMsgPlace: SmsPurpose, code: string }, boolean>('/user/app/checkNoPhoneSmsCode')
export const resetPassword = call.postOnce<{ password: string }, boolean>('/user/app/resetPassword')
export const resetSecurityPassword = call.postOnce<{ password: string }, boolean>('/user/app/resetSecurityPassword')
/** The back end remembers a right password for the signature that follows. */
export const checkSecurityPassword = call.post<{ password: string }, boolean>('/user/app/checkSecurityPassword')
export const cancelAccount = call.postOnce<{ sendMsgPlace: SmsPurpose, code: string }, boolean>('/user/app/cancel')

export const modifyPassword = call.putOnce<{ oldPassword: string, newPassword: string, confirmPassword: string }>('/im/modifyPwd')
export const sendMailCode = call.post<{ email: string }>('/captcha/mail/code')
export const bindEmail = call.putOnce<{ email: string, code: string }>('/im/user/bindEmail')

/** Whether messages are announced by push notifications. */
export const getMessageSwitch = call.post<void, { messageSwitch: boolean }>('/im/app/message/getSwitch')
export const setMessageSwitch = call.post<{ messageSwitch: boolean }>('/im/app/message/operSwitch')
export const setManualApprove = call.put<{ enabled: boolean }>('/im/user/manualApprove?enabled=:enabled')
