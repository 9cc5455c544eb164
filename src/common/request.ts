import { topPage } from '@/platform/navigation'
import { getNetworkType, sendRequest, type HttpRequest } from '@/platform/network'
import { catchUpWithOtherTabs, oneTabAtATime } from '@/platform/tabs'
import { sendCallsWith } from './call'
import { appConfig } from './config'
import { getLoginInfo, setLoginInfo, type LoginInfo } from './login'
import { ReplyCode } from './replyCodes'

export interface Envelope<Data = unknown> { code: number | string, message: string, data: Data }

export interface RequestOptions {
  /** Begins with "/v1-zanth/". */
  url: string
  method?: string
  data?: unknown
  header?: Record<string, string>
  /** The call carries a `requestId`, by which the back end knows a repeat. */
  isOnce?: boolean
}

type Header = Record<string, string>
type Send<Data> = (header: Header) => Promise<Envelope<Data>>

export const NO_NETWORK = { code: 'NO_NETWORK', message: '当前无网络' }

/** The `source` header by which the back end recognises the app. */
const source = '3'

/** Limits the repeats of a call, in case the back end calls every new token expired. */
const maxRepeats = 3

/** The sign-out belongs to a higher layer, which hands it in at start. */
let endLogin = () => {}
export const onLoginRefused = (callback: () => void): void => { endLogin = callback }

/** The errors with which calls got no answer. Any other error is a fault of the program. */
const lostAnswers = new WeakSet<Error>()

function noteLostAnswer(reason: unknown): never {
  if (reason instanceof Error && !lostAnswers.has(reason)) {
    lostAnswers.add(reason)
    console.log('at common/request: 网络错误', reason)
  }
  throw reason
}

async function sendOnline<Data>(request: HttpRequest): Promise<Envelope<Data>> {
  if (getNetworkType() === 'none') throw NO_NETWORK
  const reply = await sendRequest<Envelope<Data>>(request).catch(noteLostAnswer)
  // A gateway's error page comes from in front of the back end, and doesn't tell what became of the call.
  return reply?.code === undefined ? noteLostAnswer(new Error('答复无法读取')) : reply
}

let refresh: Promise<LoginInfo> | undefined

const refreshLock = 'refreshToken'

export const LOGIN_OVER = { code: ReplyCode.LOGIN_REFUSED, message: '登录已失效，请重新登录' }

/** The stored login, if it has been renewed since it was `old`. */
function findRenewed(old: LoginInfo): LoginInfo | undefined {
  const current = getLoginInfo()
  return current?.id === old.id && current.accessToken !== old.accessToken ? current : undefined
}

/** A refresh token works only once, so all callers, and all tabs, share the refresh that is under way. It rejects with `LOGIN_OVER` only if the back end has refused it. */
export function refreshToken(): Promise<LoginInfo> {
  refresh ??= renewLogin().finally(() => { refresh = undefined })
  return refresh
}

async function renewLogin(): Promise<LoginInfo> {
  const loginInfo = getLoginInfo()
  if (!loginInfo?.refreshToken) throw LOGIN_OVER
  try {
    return await oneTabAtATime(refreshLock, async () => findRenewed(loginInfo) ?? requestToken(loginInfo))
  }
  catch (reason) {
    const renewed = reason === LOGIN_OVER && await awaitRenewalElsewhere(loginInfo)
    if (renewed) return renewed
    throw reason
  }
}

/** A token may have been refused because another tab has just replaced it. */
async function awaitRenewalElsewhere(old: LoginInfo): Promise<LoginInfo | undefined> {
  await oneTabAtATime(refreshLock, async () => {})
  if (!findRenewed(old)) await catchUpWithOtherTabs()
  return findRenewed(old)
}

async function requestToken(loginInfo: LoginInfo): Promise<LoginInfo> {
  const reply = await sendOnline<LoginInfo>({
    url: `${appConfig.BASE_URL}/v1-zanth/user/refreshToken`,
    method: 'PUT',
    header: { accessToken: loginInfo.accessToken, refreshToken: loginInfo.refreshToken, source },
  })
  if (reply.code !== ReplyCode.OK) throw LOGIN_OVER
  if (getLoginInfo()?.refreshToken !== loginInfo.refreshToken) throw new Error('登录已结束')
  setLoginInfo(reply.data)
  return reply.data
}

/** Tries to get a newer token than the one with which a call was refused. False means that the login is over. If the refresh gets no answer, neither does the call. */
async function hasNewerToken(sentWith: LoginInfo, code: number): Promise<boolean> {
  if (findRenewed(sentWith)) return true
  // During a refresh the old token may already be refused, and not only called expired.
  if (code !== ReplyCode.TOKEN_EXPIRED && !refresh) return !!await awaitRenewalElsewhere(sentWith)
  console.log('at common/request: token失效，尝试重新获取')
  const isFirst = !refresh
  const failure = await refreshToken().then(() => undefined, (reason: unknown) => reason)
  if (failure) console.log('at common/request: 刷新token失败')
  // The calls that only waited go out again before the one that began the refresh.
  if (isFirst) await Promise.resolve()
  if (findRenewed(sentWith)) return true
  if (isUnanswered(failure)) throw failure
  return false
}

/** Sends with the headers of the login and reads the envelope. A call whose token was outdated is sent again. */
async function attempt<Data>(send: Send<Data>, repeats = 0): Promise<Data> {
  const loginInfo = getLoginInfo()
  const reply = await send({ ...loginInfo && { accessToken: loginInfo.accessToken }, source }).catch(noteLostAnswer)
  const code = reply?.code
  if (code === ReplyCode.OK) return reply.data
  // The sign-in page needs the whole reply.
  if (code === ReplyCode.NO_ACCOUNT) return reply as Data
  if (code !== ReplyCode.LOGIN_REFUSED && code !== ReplyCode.TOKEN_EXPIRED) throw reply
  if (loginInfo && repeats < maxRepeats && await hasNewerToken(loginInfo, code)) return attempt(send, repeats + 1)
  // A late reply must not end another user's login.
  if (getLoginInfo()?.id === loginInfo?.id) endLogin()
  throw reply
}

/** If the user signs out before the answer, the promise never settles: the caller's page is gone, and the next user must not see the data. */
export function exchange<Data>(send: Send<Data>): Promise<Data> {
  const userId = getLoginInfo()?.id
  return new Promise((resolve, reject) => {
    const ifSignedIn = <Value>(settle: (value: Value) => void) => (value: Value) => {
      if (!userId || getLoginInfo()?.id === userId) settle(value)
    }
    attempt(send).then(ifSignedIn(resolve), ifSignedIn(reject))
  })
}

/** The call got no answer at all: there was no network, or the connection failed. */
export const isUnanswered = (reason: unknown): boolean => reason === NO_NETWORK || lostAnswers.has(reason as Error)

/** By page, the last step whose answer was lost. If the page sends the same content again, that is a repeat and keeps the id. */
const lostSteps = new Map<number | undefined, { content: string, requestId: string }>()

/** A form that is opened anew on its page begins a new request, even if the user writes the same as before. */
export const forgetRequests = (): void => lostSteps.clear()

export const makeRequestId = (): string => `${Date.now()}-${Math.random().toString(36).slice(2)}`

const isRefusal = (reason: unknown): boolean => !(reason instanceof Error) && !!(reason as Envelope | undefined)?.code

/**
 * Sends a step that must take effect only once. `content` is all that makes it this step and no other.
 * The id stands in the query, which a back end that doesn't know it ignores. A header would need that back end's consent.
 */
export async function sendOnce<Data>(url: string, content: unknown, send: (url: string) => Promise<Data>): Promise<Data> {
  const page = topPage()?.key
  const step = { content: JSON.stringify([url, content]), requestId: makeRequestId() }
  const lost = lostSteps.get(page)
  if (lost?.content === step.content) step.requestId = lost.requestId
  try {
    const answer = await send(`${url}${url.includes('?') ? '&' : '?'}requestId=${step.requestId}`)
    // The user has gone on. What he sends from now on counts anew, such as a step that he has taken back meanwhile.
    lostSteps.delete(page)
    return answer
  }
  catch (reason) {
    // A refusal has changed nothing, so the step before it may still be repeated.
    if (!isRefusal(reason)) lostSteps.set(page, step)
    throw reason
  }
}

/** Sends a call to the back end. It rejects with the envelope of a refusal, with `NO_NETWORK`, or with the error by which the answer was lost. */
export async function $http<Data = unknown>({ url, method, data, header, isOnce }: RequestOptions): Promise<Data> {
  if (!url) throw new Error('没有请求地址')
  if (isOnce) return sendOnce(url, data, urlWithId => $http({ url: urlWithId, method, data, header }))
  return exchange<Data>(loginHeader =>
    sendOnline({ url: appConfig.BASE_URL + url, method, data, header: { ...header, ...loginHeader }, timeout: 30_000 }))
}

sendCallsWith($http)
