import { z } from 'zod'
import { bindEmail, getMessageSwitch, modifyPassword, sendMailCode, setManualApprove, setMessageSwitch } from '@/api/account'
import { emailPattern } from '@/common/patterns'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { sendCode, takeCode } from './codes.ts'
import { endOldLogins, otherSessionsOf } from './logins.ts'
import { isRightPassword, readNewPassword, toPassword } from './passwords.ts'
import { findUser } from './users.ts'

const readEmail = z.string().max(100).regex(emailPattern, '邮箱格式错误').toLowerCase()

export function settingsCalls(api: Api): void {
  api.answer(getMessageSwitch, {}, ({ messageSwitch }) => ({ messageSwitch }))
  api.answer(setMessageSwitch, { messageSwitch: read.boolean }, (user, { messageSwitch }) => { user.messageSwitch = messageSwitch })
  api.answer(setManualApprove, { enabled: read.boolean }, (user, { enabled }) => { user.isManualApprove = enabled })

  api.answer(modifyPassword, { oldPassword: read.text(100), newPassword: readNewPassword, confirmPassword: read.text(100) }, (user, input, request) => {
    if (input.newPassword !== input.confirmPassword) throw new Refusal('两次输入的密码不一致')
    if (!isRightPassword(user.loginPassword, input.oldPassword)) throw new Refusal('原密码不正确')
    user.loginPassword = toPassword(input.newPassword)
    endOldLogins(api, otherSessionsOf(api, request))
  })

  api.answerAnyone(sendMailCode, { email: readEmail }, (_user, { email }) => sendCode(api, email, 'email'))
  api.answer(bindEmail, { email: readEmail, code: read.text(10) }, (user, { email, code }) => {
    if (user.email) throw new Refusal('已绑定邮箱，无法更改')
    takeCode(api, email, 'email', code)
    if (findUser(api, 'email', email)) throw new Refusal('该邮箱已被其他账号绑定')
    user.email = email
  })
}
