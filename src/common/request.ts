/** The one way to the back end. The calls of `api` and the uploads go through here. */
import { noteLostAnswer, sendOnline, type Envelope } from './answers'
import { sendCallsWith } from './call'
import { appConfig } from './config'
import { getLoginInfo } from './login'
import { sendOnce } from './onceSteps'
import { awaitNewerToken, source } from './renewLogin'
import { ReplyCode } from './replyCodes'

export interface RequestOptions {
  /** Begins with "/v1-zanth/". */
  url: string
  method?: string
  data?: unknown
  header?: Record<string, string>
  /** The call carries a `requestId`, by which the back end knows a repeat. */
  isOnce?: boolean
  /** Given if the call makes a new record. */
  place?: unknown
}

/**
 * Many back ends write null into each field that has no value. The app's defaults apply only to missing fields, so such a field is removed.
 * An answer that is null as a whole stays so: there is no such record.
 */
function leaveOutNulls<Data>(data: Data): Data {
  if (typeof data !== 'object') return data
  for (const name in data) {
    if (data[name] !== null) leaveOutNulls(data[name])
    else if (!Array.isArray(data)) delete data[name]
  }
  return data
}

type Header = Record<string, string>
type Send<Data> = (header: Header) => Promise<Envelope<Data>>

/** Limits the repeats of a call, in case the back end calls every new token expired. */
const maxRepeats = 3

/** The sign-out belongs to a higher layer, which hands it in at start. */
let endLogin = () => {}
export const onLoginRefused = (callback: () => void): void => { endLogin = callback }

/** Sends with the headers of the login and reads the envelope. A call whose token was outdated is sent again. */
async function attempt<Data>(send: Send<Data>, repeats = 0): Promise<Data> {
  const loginInfo = getLoginInfo()
  const header: Header = loginInfo ? { accessToken: loginInfo.accessToken, source } : { source }
  const reply = await send(header).catch(noteLostAnswer)
  const code = reply?.code
  if (code === ReplyCode.OK) return leaveOutNulls(reply.data)
  // The sign-in page needs the whole reply.
  if (code === ReplyCode.NO_ACCOUNT) return reply as Data
  if (code !== ReplyCode.LOGIN_REFUSED && code !== ReplyCode.TOKEN_EXPIRED) throw reply
  if (loginInfo && repeats < maxRepeats && await awaitNewerToken(loginInfo, code)) return attempt(send, repeats + 1)
  // A late reply must not end another user's login.
  if (getLoginInfo()?.id === loginInfo?.id) endLogin()
  throw reply
}

/** If the user signs out before the answer, the promise never settles: the caller's page is gone, and the next user must not see the data. */
export function exchange<Data>(send: Send<Data>): Promise<Data> {
  const userId = getLoginInfo()?.id
  const isStillSignedIn = () => !userId || getLoginInfo()?.id === userId
  return new Promise((resolve, reject) => {
    attempt(send).then(
      (data) => { if (isStillSignedIn()) resolve(data) },
      (reason) => { if (isStillSignedIn()) reject(reason) },
    )
  })
}

/** Sends a call to the back end. It rejects with the envelope of a refusal, with `NO_NETWORK`, or with the error by which the answer was lost. */
export async function $http<Data = unknown>({ url, method, data, header, isOnce, place }: RequestOptions): Promise<Data> {
  if (!url) throw new Error('没有请求地址')
  if (isOnce) {
    // The user may go on writing in a form that is sent, but a repeat must have the same content.
    const content: unknown = data && JSON.parse(JSON.stringify(data))
    return sendOnce({ url, data: content, place }, urlWithId => $http({ url: urlWithId, method, data: content, header }))
  }
  return exchange<Data>(loginHeader =>
    sendOnline({ url: appConfig.BASE_URL + url, method, data, header: { ...header, ...loginHeader }, timeout: 30_000 }))
}

sendCallsWith($http)
