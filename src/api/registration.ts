import { call } from '@/common/call'

export type RegistrationMode = 'phone' | 'email'

/** A picture of a few digits, as a data address. It can be answered once. */
export interface Captcha { captchaId: string, image: string }
export interface CaptchaAnswer { captchaId: string, captchaCode: string }

export interface Registration { mode: RegistrationMode, phone: string, email: string, code: string, userName: string, nickName: string, password: string }

export const getCaptcha = call.get<void, Captcha>('/user/register/captcha')
export const sendRegistrationCode = call.post<{ phone: string } & CaptchaAnswer>('/user/register/smsCode')
export const register = call.postOnce<Registration>('/user/register')
