import { randomInt, randomUUID } from 'node:crypto'
import { z } from 'zod'
import { getCaptcha, register, sendRegistrationCode } from '@/api/registration'
import { MINUTE } from '@/common/date'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { drawCaptcha } from './captchaPicture.ts'
import { sendCode, takeCode } from './codes.ts'
import { readNewPassword, toPassword } from './passwords.ts'
import { addUser, findUser, readPhone } from './users.ts'

const captchaLife = 5 * MINUTE

/** The registration form. Every account here has a phone number, so the system's configuration offers no other mode. */
export function registrationCalls(api: Api): void {
  const captchas = api.world.table('captchas')

  api.answerAnyone(getCaptcha, {}, () => {
    for (const { id } of captchas.filter(({ expires }) => expires < Date.now())) captchas.remove(id)
    const { captchaId, digits } = captchas.add({ captchaId: randomUUID(), digits: String(randomInt(1000, 10_000)), expires: Date.now() + captchaLife })
    return { captchaId, image: drawCaptcha(digits) }
  })

  api.answerAnyone(sendRegistrationCode, { phone: readPhone, captchaId: read.text(50), captchaCode: read.text(10) }, (_caller, input) => {
    const captcha = captchas.find(({ captchaId, expires }) => captchaId === input.captchaId && expires > Date.now())
    if (captcha) captchas.remove(captcha.id)
    if (captcha?.digits !== input.captchaCode) throw new Refusal('图形验证码错误')
    sendCode(api, input.phone, 'registration')
  })

  api.answerAnyone(register, {
    mode: z.literal('phone', '暂未开放邮箱注册'),
    phone: readPhone,
    code: read.text(10),
    userName: read.words(20),
    nickName: read.words(20),
    password: readNewPassword,
  }, (_caller, { phone, code, userName, nickName, password }) => {
    if (findUser(api, 'phoneNo', phone)) throw new Refusal('该手机号已注册，请直接登录')
    if (findUser(api, 'userName', userName)) throw new Refusal('该用户名已被使用')
    takeCode(api, phone, 'registration', code)
    addUser(api, phone, { userName, nickName, loginPassword: toPassword(password) })
  })
}
