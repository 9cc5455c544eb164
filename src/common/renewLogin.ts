/** Renews the access token of the login. A refresh token works only once, so all calls, and all tabs of a browser, share one refresh. */
import { catchUpWithOtherTabs, oneTabAtATime } from '@/platform/tabs'
import { isUnanswered, sendOnline } from './answers'
import { appConfig } from './config'
import { getLoginInfo, setLoginInfo, type LoginInfo } from './login'
import { ReplyCode } from './replyCodes'

/** The `source` header by which the back end recognises the app. */
export const source = '3'

export const LOGIN_OVER = { code: ReplyCode.LOGIN_REFUSED, message: '登录已失效，请重新登录' }

/** The refresh that is under way. */
let refresh: Promise<LoginInfo> | undefined

const refreshLock = 'refreshToken'

/** The stored login, if it has been renewed since it was `old`. */
function findRenewed(old: LoginInfo): LoginInfo | undefined {
  const current = getLoginInfo()
  return current?.id === old.id && current.accessToken !== old.accessToken ? current : undefined
}

/** Rejects with `LOGIN_OVER` only if the back end has refused the refresh. */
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
    const renewed = reason === LOGIN_OVER ? await findRenewedElsewhere(loginInfo) : undefined
    if (renewed) return renewed
    throw reason
  }
}

/** A token may have been refused because another tab has just replaced it. */
async function findRenewedElsewhere(old: LoginInfo): Promise<LoginInfo | undefined> {
  // Waits for the refresh of the other tab to end.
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

/**
 * After a call was refused for its token: resolves with true once there is a newer one, so that the call can go out again, and with false if the login is over.
 * It rejects if the refresh got no answer, since the call then has none either.
 */
export async function awaitNewerToken(sentWith: LoginInfo, code: number): Promise<boolean> {
  if (findRenewed(sentWith)) return true
  // The back end may refuse the old token as soon as a refresh has begun, and not only call it expired.
  if (code !== ReplyCode.TOKEN_EXPIRED && !refresh) return !!await findRenewedElsewhere(sentWith)

  console.log('at common/renewLogin: token失效，尝试重新获取')
  const isFirst = !refresh
  try {
    await refreshToken()
  }
  catch (reason) {
    console.log('at common/renewLogin: 刷新token失败')
    if (isUnanswered(reason) && !findRenewed(sentWith)) throw reason
  }
  // The calls that only waited go out again before the one that began the refresh.
  if (isFirst) await Promise.resolve()
  return !!findRenewed(sentWith)
}
