/**
 * `$http` only rejects. Whoever ends a chain of calls tells what has become of it, each kind of end by one of these.
 * `useAction`, `useRecord`, `useList` and `keepTrying` do so, and what nobody has caught is told too.
 */
import type { App } from 'vue'
import { showToast } from '@/platform/feedback'
import { isRenewing, topPage } from '@/platform/navigation'
import { ReplyCode } from './replyCodes'
import { isUnanswered, NO_NETWORK, type Envelope } from './request'

/** Logs a fault of the program, which must not pass for a bad network. For what the user hasn't asked for, that is all. */
export function logFault(reason: unknown): void {
  if (reason instanceof Error && !isUnanswered(reason)) console.error('程序错误', reason)
}

/** After a sign-out the closing pages may still load, and the user needn't hear that his login is over. */
const silentCodes: unknown[] = [ReplyCode.SILENT_REFUSAL, ReplyCode.LOGIN_REFUSED]

/** Shows why a call was refused. It is enough where a lost answer shows by itself, as a message does that is marked as unsent. */
export function tellRefusal(reason: unknown): void {
  logFault(reason)
  if (reason === NO_NETWORK) return showToast('当前无网络！')
  const { code, message } = (reason ?? {}) as Partial<Envelope>
  // Some chains end with a value that is no refusal, such as when the user has left the page.
  if (!code || reason instanceof Error || silentCodes.includes(code)) return
  showToast(message || '服务异常，请稍后重试')
}

/** For what a tap has started: the user hears of every failure, also when he has gone elsewhere. */
export function tellFailure(reason: unknown): void {
  tellRefusal(reason)
  if (reason instanceof Error) showToast(isUnanswered(reason) ? '网络异常，请稍后重试' : '应用出错了，请稍后重试')
}

/**
 * For a load. Called when the load begins, it returns what tells a refusal: `load().catch(tellWhileHere())`.
 * Nothing is told once the user has left the page, or if the app itself has renewed it. A lost answer is for the page to show.
 */
export function tellWhileHere(): (reason: unknown) => void {
  const page = topPage()
  const isAsked = !isRenewing()
  return reason => (isAsked && page === topPage() ? tellRefusal : logFault)(reason)
}

/** Tells what nobody has caught: Vue reports what its components have started, and the browser the rest. */
export function tellUncaught(app: App): void {
  app.config.errorHandler = tellRefusal
  addEventListener('unhandledrejection', (event) => {
    event.preventDefault()
    tellRefusal(event.reason)
  })
}
