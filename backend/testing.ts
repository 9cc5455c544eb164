import { toRequest, type Call } from '@/common/call'
import { Refusal } from './core/answers.ts'
import { signIn } from './demo/users.ts'
import type { Backend } from './server.ts'
import { findOpenCodes } from './users/codes.ts'

/** Sends a declared call as one person. A refusal rejects with its message. */
export type Caller = <Input, Answer>(call: Call<Input, Answer>, ...input: [Input] extends [void] ? [] : [NoInfer<Input>]) => Promise<Answer>

/** Signs a demo person in for a test that needs no phone: `const gu = await callAs(backend, '顾明远'); await gu(getTask, { id })`. */
export async function callAs(backend: Backend, name: string): Promise<Caller> {
  return callWith(backend, (await signIn(backend, name)).accessToken)
}

/** The same for any login. */
export function callWith(backend: Backend, accessToken: string): Caller {
  return async (call, ...[input]) => {
    const { method, url, data = {} } = toRequest(call, input)
    const given = Object.entries(data as object).filter(([, value]) => value !== undefined && value !== null)
    const content = method === 'GET' ? { query: Object.fromEntries(given.map(([field, value]) => [field, String(value)])) } : { payload: data as object }
    const reply = (await backend.server.inject({ method, url, headers: { accessToken }, ...content })).json()
    if (reply.code !== 1000) throw new Refusal(reply.message, reply.code)
    return reply.data
  }
}

/** The call as the app sends it under a request id, by which the back end knows a repeat. */
export const withRequestId = <Sent extends Call<never, unknown>>(call: Sent, requestId: string): Sent =>
  ({ ...call, address: `${call.address}${call.address.includes('?') ? '&' : '?'}requestId=${requestId}` })

/** The newest verification code that was sent to a phone number or an e-mail address. */
export const readCode = ({ api }: Backend, receiver: string): string => findOpenCodes(api).find(sent => sent.receiver === receiver)!.code

/** Plays an outside party, as a person does on /dev/: presses a button of the item whose title holds the given words. */
export function playStandIn({ api }: Backend, party: string, words: string, label: string, values?: Record<string, string>): void {
  api.standIns.press(party, ({ title }) => title.includes(words), label, values)
}
