import { afterEach, beforeEach, expect, test } from 'vitest'
import { bindEmail, modifyPassword, sendMailCode, setManualApprove } from '@/api/account'
import { applyForFriend, RequestStatus } from '@/api/friend'
import { login, LoginType } from '@/api/login'
import { getCaptcha, register, sendRegistrationCode } from '@/api/registration'
import { getUserInfo } from '@/api/user'
import { demoPassword } from '../demo/users.ts'
import { startServer, type Backend } from '../server.ts'
import { callAs, readCode, type Caller } from '../testing.ts'

let backend: Backend
let chen: Caller
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  chen = await callAs(backend, '陈思雨')
})
afterEach(() => backend.close())

const loginWith = (userName: string, password: string) => chen(login, { loginType: LoginType.PASSWORD, userName, password, code: '' })

test('the old password changes the login password, and the login stays', async () => {
  const change = (oldPassword: string, newPassword: string) => chen(modifyPassword, { oldPassword, newPassword, confirmPassword: newPassword })
  await expect(change('wrong123', 'newpass1')).rejects.toThrow('原密码不正确')
  await expect(change(demoPassword, 'short')).rejects.toThrow('仅支持6-20位')
  await change(demoPassword, 'newpass1')
  await chen(getUserInfo)
  await loginWith('13800000005', 'newpass1')
})

test('an e-mail address is bound by its code, to one account, for good', async () => {
  async function bind(caller: Caller, email: string) {
    await caller(sendMailCode, { email })
    await caller(bindEmail, { email, code: readCode(backend, email) })
  }
  await expect(chen(bindEmail, { email: 'chen@example.com', code: '000000' })).rejects.toThrow('验证码错误')
  await bind(chen, 'chen@example.com')
  expect(await chen(getUserInfo)).toMatchObject({ email: 'chen@example.com' })
  await expect(bind(chen, 'other@example.com')).rejects.toThrow('无法更改')
  await expect(bind(await callAs(backend, '赵一航'), 'chen@example.com')).rejects.toThrow('其他账号')
})

test('whoever asks for no approval is befriended at once', async () => {
  await chen(setManualApprove, { enabled: false })
  const zhao = await callAs(backend, '赵一航')
  expect(await zhao(applyForFriend, { friendId: backend.demo.users.chen.id, remark: '' })).toMatchObject({ status: RequestStatus.APPROVED })
})

test('a registration takes a picture\'s digits at the first try, then the SMS code', async () => {
  const phone = '13900000001'
  async function newCaptcha() {
    const { captchaId } = await chen(getCaptcha)
    return { captchaId, captchaCode: backend.api.world.table('captchas').all().at(-1)!.digits }
  }
  const missed = await newCaptcha()
  await expect(chen(sendRegistrationCode, { phone, ...missed, captchaCode: '0000' })).rejects.toThrow('图形验证码错误')
  await expect(chen(sendRegistrationCode, { phone, ...missed })).rejects.toThrow('图形验证码错误')
  await chen(sendRegistrationCode, { phone, ...await newCaptcha() })

  const form = { mode: 'phone' as const, phone, email: '', code: readCode(backend, phone), userName: 'shen', nickName: '若兰', password: 'ruolan88' }
  await expect(chen(register, { ...form, phone: '13800000001' })).rejects.toThrow('已注册')
  await chen(register, form)
  expect(await loginWith(phone, 'ruolan88')).toMatchObject({ hasBindInviteCode: false })
})
