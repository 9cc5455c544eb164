import { randomUUID } from 'node:crypto'
import { AuthStatus, generateDid, getUserByDid, getUserByPhone, getUserInfo, NameType, Sex, updateUserInfo } from '@/api/user'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { facePath, findUser, toCardUser, toUserInfo } from './users.ts'

/** A field that is left out stays as it is. */
const profileChanges = read.object({
  ...read.region,
  did: read.text(100),
  nickName: read.text(20).min(1),
  realName: read.text(50).min(1),
  headImageUrl: read.url,
  dsUserNameType: read.oneOf(NameType),
  sex: read.oneOf(Sex),
  signature: read.text(64),
}).partial().shape

export function profileCalls(api: Api): void {
  api.answer(getUserInfo, {}, toUserInfo)

  function findCard(field: 'phoneNo' | 'did', value: string) {
    const user = findUser(api, field, value)
    return user ? toCardUser(user) : null
  }
  api.answer(getUserByPhone, { phone: read.text(200) }, (_user, { phone }) => findCard('phoneNo', phone))
  api.answer(getUserByDid, { did: read.text(200) }, (_user, { did }) => findCard('did', did))

  api.answer(updateUserInfo, profileChanges, (user, { headImageUrl, ...changes }) => {
    const { did, realName = user.realName } = changes
    if (did !== undefined && did !== (user.did || user.newDid)) throw new Refusal('DID与当前账号不符')
    if (user.authStatus === AuthStatus.VERIFIED && realName !== user.realName) throw new Refusal('已完成实名认证，姓名不可修改')
    Object.assign(user, changes)
    // A form sends the drawn letter back with the rest, and that is no picture of his own.
    if (headImageUrl !== undefined && !headImageUrl.includes(facePath(''))) user.picture = headImageUrl
    if (headImageUrl !== undefined || changes.nickName) api.events.emit('profileChanged', { userId: user.id })
  })

  // A second call answers the same DID, since the app may have failed to save the first.
  api.answer(generateDid, {}, (user) => {
    user.newDid ??= user.did || `did:wy:user:${randomUUID().replaceAll('-', '').toUpperCase()}`
    return user.newDid
  })
}
