import { SmsPurpose } from '@/api/account'
import { bindInviteCode, forgetPassword, login, loginOut, LoginType, sendSmsVerifyCode } from '@/api/login'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { sendCode, takeCode } from './codes.ts'
import { endLogins, endOldLogins, openLogin, sessionOf, toLoginInfo } from './logins.ts'
import { isRightPassword, readNewPassword, toPassword } from './passwords.ts'
import { addUser, findUser, readPhone } from './users.ts'

/** What a new user must enter before his login opens anything else. */
export const invitationCode = '202612'

/** On this code the sign-in page switches to the SMS code, which registers the number. */
const UNREGISTERED = 25031

export function loginCalls(api: Api): void {
  const purposes = [SmsPurpose.SIGN_IN, SmsPurpose.FORGOTTEN_PASSWORD]
  api.answerAnyone(sendSmsVerifyCode, { phoneNo: readPhone, sendMsgPlace: read.oneOf(purposes) }, (_caller, { phoneNo, sendMsgPlace }) =>
    sendCode(api, phoneNo, sendMsgPlace))

  function identifyByPassword(phoneNo: string, password: string) {
    const user = findUser(api, 'phoneNo', phoneNo)
    if (!user) throw new Refusal('手机号暂未注册', UNREGISTERED)
    if (!isRightPassword(user.loginPassword, password)) throw new Refusal('账号或密码错误')
    return user
  }

  function identifyByCode(phoneNo: string, code: string) {
    takeCode(api, phoneNo, SmsPurpose.SIGN_IN, code)
    return findUser(api, 'phoneNo', phoneNo) ?? addUser(api, phoneNo)
  }

  api.answerAnyone(login, {
    loginType: read.oneOf(LoginType),
    userName: readPhone,
    password: read.optional(read.text(100), ''),
    code: read.optional(read.text(10), ''),
  }, (_caller, { loginType, userName, password, code }) => {
    // Only the carrier can confirm that a phone holds a number, and no carrier is reached from here.
    if (loginType === LoginType.CARRIER) throw new Refusal('运营商认证失败')
    const user = loginType === LoginType.SMS_CODE ? identifyByCode(userName, code) : identifyByPassword(userName, password)
    if (user.isBanned) throw new Refusal('账户已被封禁')
    return openLogin(api, user)
  })

  // The request layer sends this call by itself, with the token in a header.
  api.route('PUT', '/user/refreshToken', ({ headers }) => {
    const session = api.sessions.refresh(headers.refreshtoken)
    return toLoginInfo(api.world.table('users').get(session.userId)!, session)
  })

  api.answer(loginOut, {}, (_user, _input, request) => {
    endLogins(api, [sessionOf(api, request)])
    return true
  })

  api.answerAnyone(forgetPassword, { phoneNo: readPhone, code: read.text(10), password: readNewPassword }, (_caller, { phoneNo, code, password }) => {
    const user = findUser(api, 'phoneNo', phoneNo)
    if (!user) throw new Refusal('手机号暂未注册')
    takeCode(api, phoneNo, SmsPurpose.FORGOTTEN_PASSWORD, code)
    user.loginPassword = toPassword(password)
    endOldLogins(api, api.sessions.of(user.id))
    return true
  })

  // `answer` refuses whoever has not entered the code yet, so this call checks the login by itself.
  api.answerAnyone(bindInviteCode, { invitationCode: read.text(20) }, (_caller, input, { headers }) => {
    const user = api.sessions.identify(headers.accesstoken)
    if (input.invitationCode !== invitationCode) throw new Refusal('体验邀请码有误')
    user.hasBindInviteCode = true
    return true
  })
}
