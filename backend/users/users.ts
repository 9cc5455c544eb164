import { AuthStatus, NameType, Sex, type CardUser, type UserInfo } from '@/api/user'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { User } from './records.ts'

/** Everything that a user has said about himself, before he has said anything. */
export const emptyProfile = {
  userName: '',
  email: '',
  realName: '',
  headImageUrl: '',
  dsUserNameType: NameType.NICKNAME,
  sex: Sex.MALE,
  signature: '',
  provinceCode: '',
  provinceName: '',
  cityCode: '',
  cityName: '',
  areaCode: '',
  areaName: '',
  authStatus: AuthStatus.UNVERIFIED,
  idCardNoDesensit: '',
  entName: '',
}

export const addUser = ({ world }: Api, phoneNo: string, known: Partial<User> = {}): User => world.table('users').add({
  ...emptyProfile,
  phoneNo,
  nickName: `用户${phoneNo.slice(-4)}`,
  did: '',
  vitalityScore: 60,
  createTime: formatTime(Date.now()).slice(0, 10),
  isManualApprove: true,
  messageSwitch: true,
  hasBindInviteCode: false,
  deleted: false,
  isBanned: false,
  ...known,
})

/** A cancelled account is not found. */
export const findUser = ({ world }: Api, field: 'phoneNo' | 'did' | 'email' | 'userName', value: unknown): User | undefined =>
  value ? world.table('users').find(user => user[field] === String(value) && !user.deleted) : undefined

/** The name under which a user signs and talks in contracts. */
export const signingName = (user: User): string => user.realName || user.nickName

/** Replaces all but the first and last characters by stars. */
export function mask(text: string, keptAtStart: number, keptAtEnd: number): string {
  const characters = [...text]
  return characters.map((character, i) => i < keptAtStart || i >= characters.length - keptAtEnd ? character : '*').join('')
}

export const toCardUser = ({ id, did, nickName, realName, headImageUrl, createTime, vitalityScore }: User): CardUser =>
  ({ id, did, nickName, realName, headImageUrl, createTime, vitalityScore })

export function toUserInfo(user: User): UserInfo {
  const { provinceCode, provinceName, cityCode, cityName, areaCode, areaName } = user
  const { phoneNo, email, sex, signature, dsUserNameType, entName, authStatus, idCardNoDesensit, isManualApprove, deleted, isBanned } = user
  return {
    ...toCardUser(user),
    ...{ provinceCode, provinceName, cityCode, cityName, areaCode, areaName },
    ...{ phoneNo, email, sex, signature, dsUserNameType, entName, authStatus, idCardNoDesensit, isManualApprove, deleted, isBanned },
    userName: user.userName || phoneNo,
    showContractName: signingName(user),
    orgName: dsUserNameType === NameType.REAL_NAME ? user.realName : user.nickName,
    projName: signingName(user),
    headImageThumb: user.headImageUrl,
    hasSetPassword: !!user.loginPassword,
    hasSetSecurityPassword: !!user.securityPassword,
    phoneNoDesensitize: mask(phoneNo, 3, 4),
    realNameDesensitize: mask(user.realName, 0, 1),
  }
}
