import { z } from 'zod'
import { emptyRegion } from '@/api/region'
import { AuthStatus, NameType, Sex, type CardUser, type Profile, type UserInfo } from '@/api/user'
import { maskName, maskNumber } from '@/common/mask'
import { phonePattern } from '@/common/patterns'
import { formatDay } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { User } from './records.ts'

/** Where the picture of whoever has chosen none is drawn. Phones keep pictures by their address, so a new name has an address of its own. */
export const facePath = (name: string): string => `/h5/faces/${encodeURIComponent(name)}`

export const readPhone = z.string().regex(phonePattern, '手机号格式有误，请重新输入')

/** The personal data of a new account, and of a cancelled one. */
export const emptyProfile = {
  userName: '',
  email: '',
  realName: '',
  picture: '',
  dsUserNameType: NameType.NICKNAME,
  sex: Sex.MALE,
  signature: '',
  ...emptyRegion,
  authStatus: AuthStatus.UNVERIFIED,
  idCardNoDesensit: '',
}

export function addUser({ world }: Api, phoneNo: string, known: Partial<User> = {}): User {
  return world.table('users').add({
    ...emptyProfile,
    phoneNo,
    nickName: `用户${phoneNo.slice(-4)}`,
    did: '',
    vitalityScore: 60,
    createTime: formatDay(Date.now()),
    isManualApprove: true,
    messageSwitch: true,
    hasBindInviteCode: false,
    deleted: false,
    isBanned: false,
    ...known,
  })
}

/** A cancelled account is not found. */
export const findUser = ({ world }: Api, field: 'phoneNo' | 'did' | 'email' | 'userName', value: unknown): User | undefined =>
  value ? world.table('users').find(user => user[field] === String(value) && !user.deleted) : undefined

/** The name that a user has chosen for organisation spaces. It is empty if he has chosen a legal name that he never gave. */
export const organisationName = (user: User): string => user.dsUserNameType === NameType.REAL_NAME ? user.realName : user.nickName

/** The legal name counts in enterprise and project spaces, once it has been checked. */
export const verifiedName = (user: User): string => user.authStatus === AuthStatus.VERIFIED ? user.realName : ''

/** The name under which a user signs and talks in contracts. Nobody can sign in another's name, so an unchecked one doesn't count. */
export const signingName = (user: User): string => verifiedName(user) || user.nickName

/** A user's picture, to stand beside the name by which he goes there. */
export const pictureOf = (user: User, name = signingName(user)): string => user.picture || facePath(name)

/** How a user shows where people go by nickname. */
export const byNickname = (user: User): Pick<Profile, 'nickName' | 'headImageUrl'> => ({ nickName: user.nickName, headImageUrl: pictureOf(user, user.nickName) })

export function toCardUser(user: User): CardUser {
  const { id, did, realName, createTime, vitalityScore, scores } = user
  return { id, did, ...byNickname(user), realName, createTime, vitalityScore, ...scores }
}

export function toUserInfo(user: User): UserInfo {
  const { provinceCode, provinceName, cityCode, cityName, areaCode, areaName } = user
  return {
    ...toCardUser(user),
    ...{ provinceCode, provinceName, cityCode, cityName, areaCode, areaName },
    userName: user.userName || user.phoneNo,
    phoneNo: user.phoneNo,
    email: user.email,
    sex: user.sex,
    signature: user.signature,
    headImageUrl: pictureOf(user),
    headImageThumb: pictureOf(user),
    showContractName: signingName(user),
    dsUserNameType: user.dsUserNameType,
    orgName: organisationName(user),
    entName: verifiedName(user),
    projName: verifiedName(user),
    authStatus: user.authStatus,
    phoneNoDesensitize: maskNumber(user.phoneNo),
    realNameDesensitize: maskName(user.realName),
    idCardNoDesensit: user.idCardNoDesensit,
    hasSetPassword: !!user.loginPassword,
    hasSetSecurityPassword: !!user.securityPassword,
    isManualApprove: user.isManualApprove,
    deleted: user.deleted,
    isBanned: user.isBanned,
  }
}
