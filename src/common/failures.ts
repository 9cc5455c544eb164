/**
 * `$http` only rejects, and whoever ends a chain of calls tells what has become of it. `useAction`, `useRecord`, `useList` and `keepTrying` do so,
 * and what nobody has caught is told too. Elsewhere a chain ends with `tellFailure` if a tap has started it, with `tellWhileHere` if it loads
 * what a page shows, and with `logFault` if the user hasn't asked for it.
 */
import type { App } from 'vue'
import { showToast } from '@/platform/feedback'
import { isLoadSilent, topPage } from '@/platform/navigation'
import { ReplyCode } from './replyCodes'
import { isUnanswered, NO_NETWORK, type Envelope } from './answers'

/** Logs a fault of the program, which must not pass for a bad network. */
export function logFault(reason: unknown): void {
  if (reason instanceof Error && !isUnanswered(reason)) console.error('程序错误', reason)
}

/** After a sign-out the closing pages may still load, and the user needn't hear that his login is over. */
const silentCodes: unknown[] = [ReplyCode.SILENT_REFUSAL, ReplyCode.LOGIN_REFUSED]

/** Why the back end has refused a call. Nothing for a lost answer, and for what the user needn't hear. */
export function findRefusal(reason: unknown): string | undefined {
  const { code, message } = (reason ?? {}) as Partial<Envelope>
  // Some chains end with a value that is no refusal, such as when the user has left the page.
  if (!code || isUnanswered(reason) || reason instanceof Error || silentCodes.includes(code)) return
  return message || '服务异常，请稍后重试'
}

/** Shows why a call was refused. That is enough where a lost answer shows by itself, as by the mark of an unsent message. */
export function tellRefusal(reason: unknown): void {
  logFault(reason)
  if (reason === NO_NETWORK) return showToast('当前无网络！')
  const refusal = findRefusal(reason)
  if (refusal) showToast(refusal)
}

/** Tells every failure, also to a user who has gone elsewhere since his tap. */
export function tellFailure(reason: unknown): void {
  tellRefusal(reason)
  if (reason instanceof Error) showToast(isUnanswered(reason) ? '网络异常，请稍后重试' : '应用出错了，请稍后重试')
}

/**
 * Called when a load begins, it returns what tells the load's refusal: `load().catch(tellWhileHere())`.
 * Nothing is told once the user has left the page, or if he hasn't asked for the load. A lost answer is for the page to show.
 */
export function tellWhileHere(): (reason: unknown) => void {
  const page = topPage()
  const isAsked = !isLoadSilent()
  return (reason) => {
    if (isAsked && page === topPage()) tellRefusal(reason)
    else logFault(reason)
  }
}

/** Tells what nobody has caught: Vue reports what its components have started, and the browser the rest. */
export function tellUncaught(app: App): void {
  app.config.errorHandler = tellRefusal
  addEventListener('unhandledrejection', (event) => {
    event.preventDefault()
    tellRefusal(event.reason)
  })
}
