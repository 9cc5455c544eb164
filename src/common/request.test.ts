import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getLoginInfo, removeLoginInfo, setLoginInfo, type LoginInfo } from './login'
import { isUnanswered } from './answers'
import { refreshToken } from './renewLogin'
import { $http, onLoginRefused } from './request'

interface Sent { url: string, token?: string }
interface Reply { code: number, message?: string, data?: unknown }
let sent: Sent[]
/** Answers a call, by its path and the token that it came with. */
let answer: (call: Sent) => Reply | Promise<Reply>
const endLogin = vi.fn(removeLoginInfo)
const loginWith = (accessToken: string, id = 1) => ({ accessToken, refreshToken: `refresh ${accessToken}`, id }) as LoginInfo

/** The outcome of a call after a short wait, which may be 'unsettled'. */
async function outcomeOf(call: Promise<unknown>) {
  const settled = call.then(data => ({ data }), reason => ({ reason }))
  return Promise.race([settled, new Promise(resolve => setTimeout(resolve, 20, 'unsettled'))])
}

beforeEach(() => {
  sent = []
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.stubGlobal('fetch', async (url: string, { headers }: { headers: Record<string, string> }) => {
    const call = { url: url.split('/').at(-1)!, token: headers.accessToken }
    sent.push(call)
    return Response.json(await answer(call))
  })
  endLogin.mockClear()
  onLoginRefused(endLogin)
  setLoginInfo(loginWith('old'))
})
afterEach(() => vi.unstubAllGlobals())

test('calls with an outdated token share one refresh; who waited goes first', async () => {
  answer = ({ url, token }) => url === 'refreshToken' ? { code: 1000, data: loginWith('new') } : { code: token === 'new' ? 1000 : 1101, data: url }
  const calls = ['a', 'b', 'c'].map(url => $http({ url: `/${url}` }))
  expect(await Promise.all(calls)).toEqual(['a', 'b', 'c'])
  expect(sent.map(({ url }) => url)).toEqual(['a', 'b', 'c', 'refreshToken', 'b', 'c', 'a'])
  expect(getLoginInfo()).toEqual(loginWith('new'))
})

test('a call that is refused while the start renews the login goes out again', async () => {
  answer = async ({ url, token }) => {
    if (url !== 'refreshToken') return { code: token === 'new' ? 1000 : 400, data: url }
    await new Promise(resolve => setTimeout(resolve, 10))
    return { code: 1000, data: loginWith('new') }
  }
  void refreshToken()
  expect(await $http({ url: '/a' })).toBe('a')
})

test('a field that the back end writes as null counts as left out, but a record that is null stays', async () => {
  answer = ({ url }) => ({ code: 1000, data: url === 'gone' ? null : { content: null, rows: [{ name: '甲', end: null }, null] } })
  expect(await $http({ url: '/a' })).toStrictEqual({ rows: [{ name: '甲' }, null] })
  expect(await $http({ url: '/gone' })).toBeNull()
})

test('a refused refresh ends the login once, and the callers hear no more', async () => {
  answer = ({ url }) => url === 'refreshToken' ? { code: 400 } : { code: 1101 }
  const outcomes = await Promise.all(['a', 'b', 'c'].map(url => outcomeOf($http({ url: `/${url}` }))))
  expect(outcomes).toEqual(['unsettled', 'unsettled', 'unsettled'])
  expect([sent.length, endLogin.mock.calls.length]).toEqual([4, 1])
})

test.each([
  ['no answer', () => Promise.reject(new TypeError('连接中断'))],
  ['a gateway\'s error page', () => 'Bad Gateway' as never],
])('a refresh that gets %s leaves the login, and the call counts as unanswered', async (_, refresh) => {
  answer = ({ url }) => url === 'refreshToken' ? refresh() : { code: 1101 }
  const reason = await $http({ url: '/a' }).catch(error => error)
  expect([isUnanswered(reason), getLoginInfo(), endLogin.mock.calls.length]).toEqual([true, loginWith('old'), 0])
})

test('a back end that calls every new token expired ends the login', async () => {
  answer = ({ url }) => url === 'refreshToken' ? { code: 1000, data: loginWith(`new ${sent.length}`) } : { code: 1101 }
  expect(await outcomeOf($http({ url: '/a' }))).toBe('unsettled')
  expect([sent.length, endLogin.mock.calls.length]).toEqual([7, 1])
})

test.each([1000, 400, 1101, 5000])('the answer %i that comes after the login of another user changes nothing', async (code) => {
  answer = () => {
    setLoginInfo(loginWith('other', 2))
    return { code, message: '失败' }
  }
  expect(await outcomeOf($http({ url: '/late' }))).toBe('unsettled')
  expect([getLoginInfo(), endLogin.mock.calls.length]).toEqual([loginWith('other', 2), 0])
})

test.each([
  [{ code: 25031, message: '未注册' }, 'data'],
  [{ code: 5000, message: '失败' }, 'reason'],
])('%o comes whole as %s', async (reply, end) => {
  answer = () => reply
  expect(await outcomeOf($http({ url: '/call' }))).toEqual({ [end]: reply })
})
