/** How a call can end: with the back end's envelope, which grants or refuses it, or without any answer. */
import { getNetworkType, sendRequest, type HttpRequest } from '@/platform/network'

export interface Envelope<Data = unknown> { code: number | string, message: string, data: Data }

export const NO_NETWORK = { code: 'NO_NETWORK', message: '当前无网络' }

/** The errors with which calls got no answer. Any other error is a fault of the program. */
const lostAnswers = new WeakSet<Error>()

export function noteLostAnswer(reason: unknown): never {
  if (reason instanceof Error && !lostAnswers.has(reason)) {
    lostAnswers.add(reason)
    console.log('at common/answers: 网络错误', reason)
  }
  throw reason
}

/** The call got no answer at all: there was no network, or the connection failed. */
export const isUnanswered = (reason: unknown): boolean => reason === NO_NETWORK || lostAnswers.has(reason as Error)

/** Sends a request and resolves with its envelope, also when that is a refusal. */
export async function sendOnline<Data>(request: HttpRequest): Promise<Envelope<Data>> {
  if (getNetworkType() === 'none') throw NO_NETWORK
  const reply = await sendRequest<Envelope<Data>>(request).catch(noteLostAnswer)
  // A gateway's error page comes from in front of the back end, and doesn't tell what became of the call.
  return reply?.code === undefined ? noteLostAnswer(new Error('答复无法读取')) : reply
}
