/** How the app finds its way back to the back end's state after a call has failed. */
import { loadSilently, topPage, type OpenedPage } from '@/platform/navigation'
import { tellWhileHere } from './failures'
import { isUnanswered } from './answers'

/**
 * For a call's `catch`. A call whose answer was lost may have been carried out, so `look` runs before the failure goes on to the caller.
 * If the call never arrived, `look` can be refused, and the user needn't hear that.
 */
export const ifUnanswered = (look: () => unknown) => (reason: unknown): never => {
  if (isUnanswered(reason)) loadSilently(look)
  throw reason
}

/** The same for a refused call. Somebody else may have ended what the page shows, which by itself doesn't load again. */
export const ifRefused = (look: () => unknown) => (reason: unknown): never => {
  if (!isUnanswered(reason)) loadSilently(look)
  throw reason
}

/** For each of several loads that only count together. On a weak network one of them often gets no answer, and all would have to begin anew. */
export const tryTwice = <Answer>(load: () => Promise<Answer>): Promise<Answer> => load().catch((reason) => {
  if (!isUnanswered(reason)) throw reason
  return load()
})

const pauses = [1000, 3000, 10_000, 30_000]

/**
 * Runs a load for which no page offers a retry, such as one that a socket frame has started. It tells a refusal, and then resolves with nothing.
 * After a failure the load is repeated in the background, with growing pauses, for as long as it is wanted.
 */
export async function keepTrying<Answer>(load: () => Promise<Answer>, isWanted: () => boolean): Promise<Answer | undefined> {
  const tell = tellWhileHere()
  try {
    return await load()
  }
  catch (reason) {
    tell(reason)
    tryLater(load, isWanted)
  }
}

function tryLater(load: () => Promise<unknown>, isWanted: () => boolean, round = 0): void {
  if (round === pauses.length) return
  setTimeout(() => {
    if (isWanted()) load().catch(() => tryLater(load, isWanted, round + 1))
  }, pauses[round])
}

const untilOnTop = (page?: OpenedPage) => page === topPage() || new Promise<void>((resolve) => {
  page?.hooks.show.add(function goOn() {
    page.hooks.show.delete(goOn)
    resolve()
  })
})

/** Repeats a page's failed load in the same way. A load may lead to another page, so a repeat that comes due while the page is covered waits until the user is back. */
export function retryOnPage(page: OpenedPage | undefined, load: () => Promise<unknown>, isWanted: () => boolean): void {
  tryLater(async () => {
    await untilOnTop(page)
    if (isWanted()) await load()
  }, isWanted)
}
