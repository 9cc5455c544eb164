/** Steps that must take effect only once, also when the user repeats or corrects them because their answer was lost. */
import { showModal } from '@/platform/feedback'
import { pageStack, shownCovers, topPage } from '@/platform/navigation'
import { addQuery } from '@/platform/query'
import { NO_NETWORK, type Envelope } from './answers'
import { pick } from './pick'
import { ReplyCode } from './replyCodes'
import { isEqual, isSameValue } from './sameValue'
import { describe } from './settleEdit'

export interface Step {
  url: string
  /** With the address, all that makes it this step and no other. */
  data: unknown
  /** Where the step makes a new record. An act on a record that is there already has no such place. */
  place?: unknown
}

type Values = Record<string, unknown>

/** A step whose answer was lost: it may have been carried out or not. */
interface LostStep extends Step {
  requestId: string
  repeat: () => Promise<unknown>
  page: ReturnType<typeof topPage>
  /** What lay over the page when the step was sent, such as the sheet with its button. */
  covers: ReturnType<typeof shownCovers>
  lostAt: number
  /** The page has loaded since, and so shows what became of the step. */
  isShown: boolean
}

let lostSteps: LostStep[] = []

const LONGEST_RETRY = 60_000

/**
 * Whether the same step would still be a retry. A new record is made once however long that takes, for as long as its page is open.
 * An act can be undone by somebody else meanwhile, and then the same act is meant anew. So it is a retry for a minute, and only until
 * the page shows how things stand, or while the sheet from which it was sent is still open.
 */
function wouldBeRetry({ place, lostAt, isShown, covers }: LostStep): boolean {
  if (place !== undefined) return true
  return Date.now() - lostAt < LONGEST_RETRY && (!isShown || shownCovers().some(cover => covers.includes(cover)))
}

const forget = (steps: LostStep[]) => { lostSteps = lostSteps.filter(lost => !steps.includes(lost)) }

/** A form that is opened anew on its page begins a new record, even if the user writes the same as before. */
export const forgetRequests = (): void => forget(lostSteps.filter(({ page }) => page === topPage()))

/** The record on which the page's acts were lost has been changed since. The same act is then meant anew. */
export const forgetActs = (): void => forget(lostSteps.filter(({ page, place }) => page === topPage() && place === undefined))

/** Called when a page begins to load. It returns what to call once the page shows the answer. */
export function noteLoad(): () => void {
  const steps = lostSteps.filter(({ page }) => page === topPage())
  return () => { for (const step of steps) step.isShown = true }
}

const isOtherwiseDone = (reason: unknown) => (reason as Partial<Envelope> | null)?.code === ReplyCode.OTHERWISE_DONE

/** Finds which of the versions that were sent under one id is stored: only that one is answered again. */
async function findStored(versions: LostStep[]): Promise<{ answer: unknown, data: unknown } | undefined> {
  for (const version of versions) {
    try {
      return { answer: await version.repeat(), data: version.data }
    }
    catch (reason) {
      if (!isOtherwiseDone(reason)) throw reason
      forget([version])
    }
  }
}

/** Tells the user which words are stored, and lets him choose whether his later ones make a record of their own. */
async function wantsAnother(stored: Values, written: Values): Promise<boolean> {
  const changed = Object.keys({ ...stored, ...written }).filter(name => !isSameValue(stored[name], written[name]))
  if (!changed.length) return false
  const [theirs, his] = [pick(stored, changed), pick(written, changed)]
  const words = { 已提交: describe({ start: his, stored: theirs }), 未提交: describe({ start: theirs, stored: his }) }
  return showModal({
    title: '修改前的内容已经提交',
    content: [...Object.entries(words).filter(([, text]) => text).map(line => line.join('：')), '要把修改后的内容另外提交一份吗？'].join('\n'),
    cancelText: '不用了',
    confirmText: '另外提交',
  })
}

export const makeRequestId = (): string => `${Date.now()}-${Math.random().toString(36).slice(2)}`

/**
 * Sends a step with an id by which the back end knows a repeat.
 * The id stands in the query, which a back end that doesn't know it ignores. A header would need that back end's consent.
 */
export async function sendOnce<Answer>(step: Step, send: (url: string) => Promise<Answer>): Promise<Answer> {
  const { url, data, place } = step
  const page = topPage()
  const covers = shownCovers()
  forget(lostSteps.filter(lost => lost.page && !pageStack.includes(lost.page)))
  const lostHere = lostSteps.filter(lost => lost.page === page && wouldBeRetry(lost))
  // Corrected words go out under the id of the lost ones. So only one version is stored, whichever arrives first.
  const requestId = lostHere.find(lost => isEqual([lost.url, lost.place ?? lost.data], [url, place ?? data]))?.requestId ?? makeRequestId()
  const versions = lostHere.filter(lost => lost.requestId === requestId)
  const repeat = () => send(addQuery(url, `requestId=${requestId}`))
  try {
    const answer = await repeat()
    // An act may take back what was lost before it, which could then be meant anew.
    forget(place === undefined ? lostHere : versions)
    return answer
  }
  catch (reason) {
    // Without a network nothing has left the phone, so all stands as before.
    if (reason === NO_NETWORK) throw reason
    const stored = isOtherwiseDone(reason) && await findStored(versions)
    if (stored) {
      forget(versions)
      return await wantsAnother(stored.data as Values, data as Values) ? sendOnce(step, send) : stored.answer as Answer
    }
    const isLost = reason instanceof Error
    if (place === undefined) forget(isLost ? lostHere : versions)
    if (isLost) lostSteps.push({ url, data, place, requestId, repeat, page, covers, lostAt: Date.now(), isShown: false })
    throw reason
  }
}
