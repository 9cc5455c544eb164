import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { SmsPurpose } from '@/api/account'
import { forgetPassword, login, LoginType, sendSmsVerifyCode } from '@/api/login'
import { startServer } from '../server.ts'
import { callWith, readCode, withRequestId } from '../testing.ts'

test('a sign-in is answered again after a restart, but only to who sends all of it, and no password is kept', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'repeats-'))
  const dataFile = join(folder, 'world.json')
  const [phoneNo, password] = ['13800000001', 'secret99']
  let backend = await startServer({ port: 0, dataFile })
  const send = withRequestId(login, 'lost')

  await callWith(backend, '')(sendSmsVerifyCode, { phoneNo, sendMsgPlace: SmsPurpose.FORGOTTEN_PASSWORD })
  await callWith(backend, '')(withRequestId(forgetPassword, 'reset'), { phoneNo, password, code: readCode(backend, phoneNo) })
  await callWith(backend, '')(sendSmsVerifyCode, { phoneNo, sendMsgPlace: SmsPurpose.SIGN_IN })
  const form = { loginType: LoginType.SMS_CODE, userName: phoneNo, password: '', code: readCode(backend, phoneNo) }
  const first = await callWith(backend, '')(send, form)

  await backend.close()
  expect(readFileSync(dataFile, 'utf8')).not.toContain(password)
  backend = await startServer({ port: 0, dataFile })
  expect(await callWith(backend, '')(send, form)).toEqual(first)
  await expect(callWith(backend, '')(send, { ...form, code: '000000' })).rejects.toThrow('验证码')
  await backend.close()
  rmSync(folder, { recursive: true })
})
