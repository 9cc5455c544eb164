/** Steps that must take effect only once, also when the user repeats them because their answer was lost. */
import { topPage } from '@/platform/navigation'
import { addQuery } from '@/platform/query'
import type { Envelope } from './answers'

/** By page, the last step whose answer was lost. If the page sends the same content again, that is a repeat and keeps the id. */
const lostSteps = new Map<number | undefined, { content: string, requestId: string }>()

/** A form that is opened anew on its page begins a new request, even if the user writes the same as before. */
export const forgetRequests = (): void => lostSteps.clear()

export const makeRequestId = (): string => `${Date.now()}-${Math.random().toString(36).slice(2)}`

const isRefusal = (reason: unknown): boolean => !(reason instanceof Error) && !!(reason as Envelope | undefined)?.code

/**
 * Sends a step with an id by which the back end knows a repeat. `data` is all that makes it this step and no other.
 * The id stands in the query, which a back end that doesn't know it ignores. A header would need that back end's consent.
 */
export async function sendOnce<Answer>(url: string, data: unknown, send: (url: string) => Promise<Answer>): Promise<Answer> {
  const page = topPage()?.key
  const content = JSON.stringify([url, data])
  const lost = lostSteps.get(page)
  const requestId = lost?.content === content ? lost.requestId : makeRequestId()
  try {
    const answer = await send(addQuery(url, `requestId=${requestId}`))
    // The user has gone on. What he sends from now on counts anew, such as a step that he has taken back meanwhile.
    lostSteps.delete(page)
    return answer
  }
  catch (reason) {
    // A refusal has changed nothing, so the step before it may still be repeated.
    if (!isRefusal(reason)) lostSteps.set(page, { content, requestId })
    throw reason
  }
}
