import { createHash, randomInt, randomUUID } from 'node:crypto'
import type { UserInfo } from '@/api/user'
import type { LoginInfo } from '@/common/login'
import { WS_CMD } from '@/common/commands'
import { passwordPattern, phonePattern } from '@/common/patterns'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { User } from './records.ts'

export const hash = (password: string): string => password && createHash('sha256').update(`woyuan ${password}`).digest('hex')

/** What the app asks for as an invitation code. */
export const invitationCode = '202612'
const codeLife = 5 * 60 * 1000
const editable = [
  'nickName',
  'realName',
  'headImageUrl',
  'did',
  'dsUserNameType',
  'provinceCode',
  'provinceName',
  'cityCode',
  'cityName',
  'areaCode',
  'areaName',
] as const

const mask = (text: string) => text.replace(/^(\d{3})\d{4}/, '$1****')

function toUserInfo(user: User): UserInfo {
  return {
    dsUserNameType: 1,
    orgName: '',
    projName: '',
    idCardNoDesensit: '',
    provinceCode: '',
    provinceName: '',
    cityCode: '',
    cityName: '',
    areaCode: '',
    areaName: '',
    ...user.changes,
    id: user.id,
    did: user.did,
    nickName: user.nickName,
    realName: user.realName,
    showContractName: user.realName || user.nickName,
    headImageUrl: user.headImageUrl,
    headImageThumb: user.headImageUrl,
    hasSetPassword: !!user.passwordHash,
    hasSetSecurityPassword: !!user.securityPasswordHash,
    authStatus: user.authStatus,
    vitalityScore: user.vitalityScore,
    createTime: user.createTime,
    entName: user.entName,
    phoneNo: user.phoneNo,
    phoneNoDesensitize: mask(user.phoneNo),
    realNameDesensitize: user.realName.replace(/.$/, '*'),
    deleted: user.deleted,
    isBanned: user.isBanned,
  }
}

export const findUser = ({ world }: Api, field: 'phoneNo' | 'did', value: unknown): User | undefined =>
  value ? world.table('users').find(user => user[field] === String(value) && !user.deleted) : undefined

export function userCalls(api: Api): void {
  const { server } = api
  const users = api.world.table('users')
  const codes = api.world.table('smsCodes')

  function takeCode(phoneNo: string, code: string, purpose: number) {
    const sent = codes.find(row => row.phoneNo === phoneNo && row.purpose === purpose && row.code === code && Date.now() - row.time < codeLife)
    if (!sent) throw new Refusal('验证码错误或已失效')
    codes.remove(sent.id)
  }

  const addUser = (phoneNo: string) => users.add({
    phoneNo,
    passwordHash: '',
    securityPasswordHash: '',
    nickName: `用户${phoneNo.slice(-4)}`,
    realName: '',
    headImageUrl: '',
    did: '',
    authStatus: 0,
    vitalityScore: 60,
    entName: '',
    createTime: new Date().toISOString().slice(0, 10),
    hasBindInviteCode: false,
    deleted: false,
    isBanned: false,
  })

  const toLoginInfo = (user: User, { accessToken, refreshToken }: { accessToken: string, refreshToken: string }): LoginInfo => ({
    accessToken,
    refreshToken,
    id: user.id,
    inviteCodeEnabled: true,
    hasBindInviteCode: user.hasBindInviteCode,
  })

  api.open('POST', '/user/sendSmsVerifyCode', ({ body: { phoneNo, sendMsgPlace } }) => {
    if (!phonePattern.test(phoneNo)) throw new Refusal('手机号格式有误，请重新输入')
    const code = String(randomInt(100000, 1000000))
    codes.add({ phoneNo, code, purpose: Number(sendMsgPlace), time: Date.now() })
    console.log(`短信 ${phoneNo}: 验证码 ${code}`)
  })

  server.get('/dev/sms', (_request, reply) => {
    const rows = codes.all().slice(-20).reverse().map(({ phoneNo, code }) => `${phoneNo} ${code}`)
    return reply.type('text/plain; charset=utf-8').send(rows.join('\n'))
  })

  api.open('POST', '/user/login', ({ body: { userName, password, code, loginType, openid, access_token } }) => {
    let user = findUser(api, 'phoneNo', userName)
    if (loginType === 2) {
      takeCode(userName, code, 0)
      user ??= addUser(userName)
    }
    // Only the carrier can say that a phone holds a number, and no carrier is reached from here.
    else if (loginType === 3) throw new Refusal(openid && access_token ? '运营商认证失败' : '缺少运营商认证信息')
    else if (!user) throw new Refusal('手机号暂未注册', 25031)
    else if (!user.passwordHash || user.passwordHash !== hash(String(password))) throw new Refusal('账号或密码错误')
    if (user.isBanned) throw new Refusal('账户已被封禁')
    const { session, ended } = api.sessions.open(user)
    api.hub.end(ended.map(({ id }) => id), WS_CMD.FORCE_OFFLINE)
    return toLoginInfo(user, session)
  })

  api.open('PUT', '/user/refreshToken', ({ request }) => {
    const session = api.sessions.refresh(request.headers.refreshtoken)
    return toLoginInfo(users.get(session.userId)!, session)
  })

  api.post('/user/loginOut', ({ request }) => {
    api.sessions.close(request.headers.accesstoken)
    return true
  })

  api.open('POST', '/user/forgetPassword', ({ body: { phoneNo, code, password } }) => {
    const user = findUser(api, 'phoneNo', phoneNo)
    if (!user) throw new Refusal('手机号暂未注册')
    if (!passwordPattern.test(password)) throw new Refusal('仅支持6-20位数字、字母或组合')
    takeCode(phoneNo, code, 3)
    user.passwordHash = hash(password)
    api.hub.end(api.sessions.closeAll(user.id), WS_CMD.FORCE_OFFLINE)
    return true
  })

  // Until then a new user's login opens nothing else.
  api.open('POST', '/user/bindInviteCode', ({ request, body }) => {
    if (body.invitationCode !== invitationCode) throw new Refusal('体验邀请码有误')
    return api.sessions.identify(request.headers.accesstoken).hasBindInviteCode = true
  })

  api.get('/user/app/getUserInfo', ({ user }) => toUserInfo(user))

  function toCard(user: User | undefined) {
    if (!user) return null
    const { id, did, nickName, realName, headImageUrl, createTime, vitalityScore, reputationScore, creditScore, popularityScore } = toUserInfo(user)
    return { id, did, nickName, realName, headImageUrl, createTime, vitalityScore, reputationScore, creditScore, popularityScore }
  }
  api.get('/user/app/getUserByPhone', ({ query }) => toCard(findUser(api, 'phoneNo', query.phone)))
  api.get('/user/app/getUserByDid', ({ query }) => toCard(findUser(api, 'did', query.did)))

  api.post('/user/app/updateUserInfo', ({ user, body }) => {
    for (const field of editable) {
      if (body[field] === undefined) continue
      if (field in user) Object.assign(user, { [field]: body[field] })
      else user.changes = { ...user.changes, [field]: body[field] }
    }
  })

  /** Nobody has two, also when the first couldn't be saved. */
  api.post('/user/did/app/generateDid', ({ user }) => user.did || (user.newDid ??= `did:wy:user:${randomUUID().replaceAll('-', '').toUpperCase()}`))

  api.post('/user/app/checkSecurityPassword', ({ user, body }) => !!user.securityPasswordHash && user.securityPasswordHash === hash(String(body.password)))
}
