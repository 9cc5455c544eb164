/*
 * Tests SMS codes, password resets, the lock after wrong passwords, signing out, cancelling and
 * the profile against a running back end. Each test starts its own server, because the tests
 * change the demo users and use up codes. Most calls go through `chen`, a signed-in caller, and
 * the codes are read from the back end instead of a phone. Lifetimes are tested by moving the
 * clock, not by waiting.
 */
import { once } from 'node:events'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { cancelAccount, checkNoPhoneSmsCode, checkSecurityPassword, resetPassword, resetSecurityPassword, sendNoPhoneSmsCode, SmsPurpose } from '@/api/account'
import { forgetPassword, login, LoginType, sendSmsVerifyCode } from '@/api/login'
import { Role, SpaceType } from '@/api/space'
import { generateDid, getUserByDid, getUserByPhone, getUserInfo, updateUserInfo } from '@/api/user'
import { WS_CMD } from '@/common/commands'
import { demoPassword, signIn } from '../demo/users.ts'
import { startServer, type Backend } from '../server.ts'
import { join, setRole } from '../spaces/memberships.ts'
import { Spaces } from '../spaces/spaces.ts'
import { foundSpace } from '../spaces/structure.ts'
import { callAs, readCode, type Caller } from '../testing.ts'
import { toPassword } from './passwords.ts'
import { facePath } from './users.ts'

/**
 * This must be the number of the demo user behind `chen`: codes are sent to it and read back under
 * it.
 */
const phoneNo = '13800000005'
/**
 * Codes are drawn from 100000 to 999999, so this one can never be right by chance.
 */
const wrongCode = '000000'
const { LOGIN_PASSWORD, SECURITY_PASSWORD, FORGOTTEN_PASSWORD, CANCELLATION, SIGN_IN } = SmsPurpose

let backend: Backend
let chen: Caller
beforeEach(async () => {
  // Port 0 lets the system pick a free port, so servers of parallel test files do not collide.
  backend = await startServer({ port: 0 })
  chen = await callAs(backend, '陈思雨')
})
afterEach(async () => {
  // A test may have moved the clock, and the next one must start at the real time.
  vi.useRealTimers()
  await backend.close()
})

/**
 * Without fake timers this moves only Date, so sockets and the server keep running. Calls add up,
 * because Date.now() already gives the moved time.
 */
const passMinutes = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000)
const loginWith = (password: string) => chen(login, { loginType: LoginType.PASSWORD, userName: phoneNo, password, code: '' })

async function askForCode(sendMsgPlace: SmsPurpose) {
  // These two purposes serve people who are not signed in, so the call names the number. The other
  // call takes the number from the caller's login, and each call refuses the purposes of the
  // other.
  if (sendMsgPlace === SIGN_IN || sendMsgPlace === FORGOTTEN_PASSWORD) await chen(sendSmsVerifyCode, { phoneNo, sendMsgPlace })
  else await chen(sendNoPhoneSmsCode, { sendMsgPlace })
  return readCode(backend, phoneNo)
}
/**
 * A right code leaves a proof with the login of `chen`, which a later reset spends.
 */
const prove = async (sendMsgPlace: SmsPurpose) => chen(checkNoPhoneSmsCode, { sendMsgPlace, code: await askForCode(sendMsgPlace) })

describe('an SMS code', () => {
  const recover = (code: string) => chen(forgetPassword, { phoneNo, code, password: 'newpass1' })
  async function guess(times: number) {
    // The guesses run one after another, so each is counted before the next is made.
    for (let i = 0; i < times; i++) await expect(recover(wrongCode)).rejects.toThrow('验证码错误')
  }

  test('works after four wrong tries, and ends every login', async () => {
    const code = await askForCode(FORGOTTEN_PASSWORD)
    // A code starts with five tries, so four wrong ones leave one for the right code.
    await guess(4)
    await recover(code)
    // Unlike a reset by a signed-in user, this ends the caller's own login too. Signing in again
    // still works through `chen`, since that call needs no login.
    await expect(chen(getUserInfo)).rejects.toThrow('登录已失效')
    await expect(loginWith('newpass1')).resolves.toMatchObject({ id: backend.demo.users.chen.id })
  })

  // Each case ends a code in its own way: the tries fall to 0 through wrong guesses, a newer code
  // or use, or the age reaches the limit. Exactly five minutes is already too old, because a code
  // works only while its age is below that.
  test.each<[string, (code: string) => unknown]>([
    ['five wrong tries', () => guess(5)],
    ['a newer code', () => askForCode(FORGOTTEN_PASSWORD)],
    ['five minutes', () => passMinutes(5)],
    ['its use', recover],
  ])('ends with %s', async (_name, end) => {
    const code = await askForCode(FORGOTTEN_PASSWORD)
    await end(code)
    await expect(recover(code)).rejects.toThrow('验证码已失效')
  })

  test('serves no other purpose', async () => {
    // No code was ever sent for recovery here, so the answer is "wrong" and not "ended".
    await expect(recover(await askForCode(SIGN_IN))).rejects.toThrow('验证码错误')
  })

  test('is sent at most ten times an hour', async () => {
    // The limit counts the codes of a number across purposes, so ten for signing in also block the
    // eleventh, which is for a forgotten password.
    for (let i = 0; i < 10; i++) await askForCode(SIGN_IN)
    await expect(askForCode(FORGOTTEN_PASSWORD)).rejects.toThrow('过于频繁')
    // Codes are dropped only once they are older than an hour, so exactly 60 minutes might not be
    // enough.
    passMinutes(61)
    await askForCode(FORGOTTEN_PASSWORD)
  })
})

describe('a reset', () => {
  const reset = (caller = chen, password = 'secret88') => caller(resetSecurityPassword, { password })

  test('takes a checked code once, and a refused password does not cost it', async () => {
    await prove(SECURITY_PASSWORD)
    // The password is refused while the input is read, before the handler takes the proof, so the
    // next reset still finds it.
    await expect(reset(chen, 'no_good')).rejects.toThrow('仅支持6-20位')
    await reset()
    await expect(reset()).rejects.toThrow('短信验证已失效')
    expect(await chen(checkSecurityPassword, { password: demoPassword })).toBe(false)
    expect(await chen(checkSecurityPassword, { password: 'secret88' })).toBe(true)
  })

  // In each case no fitting proof is at hand. A wrong code resolves to false and leaves none, the
  // old password leaves a proof of another kind, and a new device has a login without proofs. That
  // last case replaces `chen`, which `reset` reads only when it is called.
  test.each<[string, () => Promise<unknown>]>([
    ['a wrong code', () => askForCode(SECURITY_PASSWORD).then(() => chen(checkNoPhoneSmsCode, { sendMsgPlace: SECURITY_PASSWORD, code: wrongCode }))],
    ['the code of the other password', () => prove(LOGIN_PASSWORD)],
    ['the old password', () => chen(checkSecurityPassword, { password: demoPassword })],
    ['ten minutes', () => prove(SECURITY_PASSWORD).then(() => passMinutes(10))],
    ['a proof on another device', () => prove(SECURITY_PASSWORD).then(async () => chen = await callAs(backend, '陈思雨'))],
  ])('is refused after %s', async (_name, prepare) => {
    await prepare()
    await expect(reset()).rejects.toThrow('短信验证已失效')
  })

  test('of the login password ends the other logins only', async () => {
    // Two devices may be signed in at once, so this login does not push out the first.
    const tablet = await callAs(backend, '陈思雨')
    await prove(LOGIN_PASSWORD)
    await chen(resetPassword, { password: 'newpass1' })
    await expect(tablet(getUserInfo)).rejects.toThrow('登录已失效')
    await chen(getUserInfo)
    await expect(loginWith(demoPassword)).rejects.toThrow('账号或密码错误')
  })
})

test('five wrong passwords lock the right one for ten minutes', async () => {
  for (let i = 0; i < 5; i++) await expect(loginWith('wrong123')).rejects.toThrow('账号或密码错误')
  // The sixth try has the right password and still meets the lock, which has a message of its own.
  await expect(loginWith(demoPassword)).rejects.toThrow('次数过多')
  passMinutes(10)
  await loginWith(demoPassword)
})

test('equal passwords have different hashes', () => {
  // Equal hashes would reveal which users share a password.
  expect(toPassword('same123').hash).not.toBe(toPassword('same123').hash)
})

test('signing out closes the socket of that login', async () => {
  const { accessToken } = await signIn(backend, '陈思雨')
  const socket = new WebSocket(`${backend.url.replace('http', 'ws')}/zanth-socket`)
  await once(socket, 'open')
  socket.send(JSON.stringify({ cmd: WS_CMD.LOGIN, data: { accessToken } }))
  // The reply shows that the server has handled the login message. Signing out earlier could miss
  // a socket that is not yet tied to the login.
  await once(socket, 'message')
  // The listener is set before signing out, or the close could happen while nobody waits for it.
  const closed = once(socket, 'close')
  await backend.server.inject({ method: 'POST', url: '/v1-zanth/user/loginOut', headers: { accessToken } })
  await closed
})

test('a cancelled account leaves its phone number to a new one that inherits nothing', async () => {
  const gu = await callAs(backend, '顾明远')
  // Both values are read now, because cancelling changes the user record itself.
  const { id, did } = backend.demo.users.chen
  const code = await askForCode(CANCELLATION)
  await expect(chen(cancelAccount, { sendMsgPlace: CANCELLATION, code: wrongCode })).rejects.toThrow('验证码错误')
  await chen(cancelAccount, { sendMsgPlace: CANCELLATION, code })

  await expect(chen(getUserInfo)).rejects.toThrow('登录已失效')
  expect(await gu(getUserByDid, { did })).toBeNull()
  // The old record no longer has the number, so signing in by SMS finds nobody and registers a new
  // user.
  await chen(login, { loginType: LoginType.SMS_CODE, userName: phoneNo, password: '', code: await askForCode(SIGN_IN) })
  const successor = await gu(getUserByPhone, { phone: phoneNo })
  expect(successor).toMatchObject({ did: '', realName: '' })
  expect(successor!.id).not.toBe(id)
})

test('a governor names a successor before he cancels his account, which then leaves the space', async () => {
  const { api, demo: { users } } = backend
  // The code is fetched before the space is founded, since afterwards even asking for one is
  // refused. The refused cancellation below does not use it up, so it still works once there is a
  // successor.
  const cancellation = { sendMsgPlace: CANCELLATION, code: await askForCode(CANCELLATION) }
  const { node } = foundSpace(api, { userId: users.chen.id, kind: SpaceType.PROJECT, name: '试验项目' })
  const successor = join(api, { userId: users.zhao.id, nodeId: node.id })
  await expect(chen(cancelAccount, cancellation)).rejects.toThrow('「试验项目」唯一的治理人')
  await expect(askForCode(CANCELLATION)).rejects.toThrow('请先任命其他治理人再注销')

  setRole(api, successor, Role.MANAGER)
  await chen(cancelAccount, cancellation)
  expect(new Spaces(api).membersOf(node.id)).toEqual([successor])
})

describe('the profile', () => {
  test.each([
    { did: 'did:wy:user:11118F3C71A9E04D2B65C1' },
    { nickName: null },
    { nickName: '' },
    { realName: 5 },
    { realName: '多'.repeat(51) },
    { headImageUrl: 'javascript:alert(1)' },
    { dsUserNameType: 3 },
  ])('refuses %j and keeps everything', async (change) => {
    const before = await chen(getUserInfo)
    // The valid signature goes along with each bad value, so the comparison below also shows that
    // nothing is saved in part.
    await expect(chen(updateUserInfo, { signature: '你好', ...change as object })).rejects.toThrow()
    expect(await chen(getUserInfo)).toEqual(before)
  })

  test('changes only what the user may edit', async () => {
    const before = await chen(getUserInfo)
    // The extra fields are ignored, not refused. They are spread in because TypeScript would
    // reject them if they were written directly in the literal.
    await chen(updateUserInfo, { signature: '你好', ...{ authStatus: 2, phoneNo: '13900000000' } })
    expect(await chen(getUserInfo)).toEqual({ ...before, signature: '你好' })
  })

  test('takes the DID that was made for this user', async () => {
    backend.demo.users.chen.did = ''
    const did = await chen(generateDid)
    // A second request returns the same DID, although the profile has not taken it yet.
    expect(await chen(generateDid)).toBe(did)
    await chen(updateUserInfo, { did })
    expect(await chen(getUserByDid, { did })).toMatchObject({ nickName: '陈思雨' })
  })

  test('takes a long name, and keeps a verified one', async () => {
    const gu = await callAs(backend, '顾明远')
    // With status 0 the real name can still be changed, while `gu` is verified in the demo data
    // and is refused.
    backend.demo.users.chen.authStatus = 0
    await chen(updateUserInfo, { realName: '努尔麦麦提江·阿卜杜热合曼' })
    await expect(gu(updateUserInfo, { realName: '顾远' })).rejects.toThrow('姓名不可修改')
  })

  test('draws the letter of the name that stands beside it, at an address of its own', async () => {
    const { chen: user } = backend.demo.users
    const faceOf = (name: string) => expect.stringContaining(facePath(name))
    Object.assign(user, { picture: '', nickName: '小雨', realName: '陈思雨', authStatus: 0 })
    const { headImageUrl } = await chen(getUserInfo)
    expect(headImageUrl).toEqual(faceOf('小雨'))
    // A form sends the whole profile back.
    await chen(updateUserInfo, { headImageUrl })
    // Now the verified real name stands beside the picture. Had the address sent back above been
    // stored as a chosen picture, the old letter would stay.
    user.authStatus = 2
    expect(await chen(getUserInfo)).toMatchObject({ headImageUrl: faceOf('陈思雨') })
    // Someone found by phone is shown under his nickname, so the letter here still follows that.
    expect(await chen(getUserByPhone, { phone: phoneNo })).toMatchObject({ nickName: '小雨', headImageUrl })
    expect((await backend.server.inject(facePath('小雨'))).payload).toContain('>小</text>')
  })
})
