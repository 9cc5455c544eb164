import type { LoginInfo } from '@/common/login'
import { get, path, post, type Envelope } from '@/common/request'
import type { CarrierProof } from '@/platform/carrier'

export interface UserInfo {
  id: number
  did: string
  nickName: string
  realName: string
  /** The name under which the user signs and talks in contracts. */
  showContractName: string
  /** 1: the organisation's name is shown, 2: it isn't. */
  dsUserNameType: number
  headImageUrl: string
  headImageThumb: string
  hasSetPassword: boolean
  hasSetSecurityPassword: boolean
  /** 2: the real name is verified. */
  authStatus: number
  /** Percent. */
  vitalityScore: number
  reputationScore?: number
  creditScore?: number
  popularityScore?: number
  createTime: string
  entName: string
  orgName: string
  projName: string
  phoneNo: string
  phoneNoDesensitize: string
  realNameDesensitize: string
  idCardNoDesensit: string
  provinceCode: string
  provinceName: string
  cityCode: string
  cityName: string
  areaCode: string
  areaName: string
  deleted: boolean
  isBanned: boolean
}

/** 1 password, 2 SMS code, 3 the carrier's one-tap login. */
export type LoginType = 1 | 2 | 3

export interface LoginForm { userName: string, password: string, code: string }

/** 0 sign in, 1 login password, 2 security password, 3 forgotten password, 5 account cancellation. */
export type SmsPurpose = 0 | 1 | 2 | 3 | 5

/** The carrier's login goes with its proof that the phone holds this number; the back end checks it. */
export const login = (form: LoginForm & { loginType: LoginType } & Partial<CarrierProof>) =>
  post<LoginInfo | Envelope<null>>('/v1-zanth/user/login', form)
export const loginOut = () => post<boolean>('/v1-zanth/user/loginOut')
export const sendSmsVerifyCode = (phoneNo: string, sendMsgPlace: SmsPurpose) =>
  post('/v1-zanth/user/sendSmsVerifyCode', { phoneNo, sendMsgPlace })
export const forgetPassword = (form: { phoneNo: string, code: string, password: string }) =>
  post<boolean>('/v1-zanth/user/forgetPassword', form)
export const bindInviteCode = (invitationCode: string) => post<boolean>('/v1-zanth/user/bindInviteCode', { invitationCode })

/** What someone's card shows to others. */
export type CardUser = Pick<UserInfo, 'id' | 'did' | 'nickName' | 'realName' | 'headImageUrl' | 'createTime' | 'vitalityScore'> & Partial<UserInfo>
export const getUserByPhone = (phone: string) => get<CardUser | null>('/v1-zanth/user/app/getUserByPhone', { phone })
export const getUserByDid = (did: string) => get<CardUser | null>('/v1-zanth/user/app/getUserByDid', { did })

export const getUserInfo = () => get<UserInfo>('/v1-zanth/user/app/getUserInfo')
export const updateUserInfo = (changes: Partial<UserInfo>) => post('/v1-zanth/user/app/updateUserInfo', changes)
export const generateDid = () => post<string>('/v1-zanth/user/did/app/generateDid')
export const checkSecurityPassword = (password: string) => post<boolean>('/v1-zanth/user/app/checkSecurityPassword', { password })
export const activateAuthCode = (authCode: string) => post('/v1-zanth/user/app/authCode/active', { authCode })

/** A province, a city or a district. */
export interface RegionEntry { code: string, name: string }
export const getProvinces = () => get<RegionEntry[]>('/v1-zanth/user/provinces')
export const getCities = (provinceCode: string) => get<RegionEntry[]>(path`/v1-zanth/user/provinces/getCity/${provinceCode}`)
export const getAreas = (cityCode: string) => get<RegionEntry[]>(path`/v1-zanth/user/provinces/getArea/${cityCode}`)
