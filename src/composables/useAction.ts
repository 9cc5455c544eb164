import { computed, inject, onScopeDispose, reactive, readonly, shallowReactive, toRaw } from 'vue'
import { tellFailure } from '@/common/failures'
import { pageKey, renewTopPage, topPage, type OpenedPage } from '@/platform/navigation'

interface RunningAction {
  page?: OpenedPage
  /** It takes longer than a moment. */
  isSlow: boolean
}

/** The newest stands last. */
const runningActions = shallowReactive(new Set<RunningAction>())
export const isWaiting = (page: OpenedPage): boolean => [...runningActions].some(action => action.isSlow && action.page === page)

/** For a form that is asked for its values: the answer tells whether the action that asked is still running. */
export function followAction(page?: OpenedPage): () => boolean {
  const action = [...runningActions].findLast(each => each.page === page)
  return () => !!action && runningActions.has(action)
}

const isData = (value: unknown): value is Record<string, unknown> => Array.isArray(value) || Object.getPrototypeOf(value ?? '') === Object.prototype

/** Records and lists are alike if they hold the same. Anything else, such as a function or a file, is only itself. */
function isAlike(a: unknown, b: unknown): boolean {
  const [first, second] = [toRaw(a), toRaw(b)]
  if (first === second) return true
  return isData(first) && isData(second) && Object.keys({ ...first, ...second }).every(name => isAlike(first[name], second[name]))
}

/** The last tap of all, also of a repeat. */
let newest: { running?: RunningAction, args: unknown[] } = { args: [] }

/** A listener that is the action itself gets the event of each tap. */
const dropEvents = (args: unknown[]): unknown[] => args.filter(arg => !(arg instanceof Event))

const findId = (args: unknown[]): unknown => args.map(arg => (arg as { id?: unknown } | null | undefined)?.id).find(id => id != null)

/** An action can lead to another page, or what the visible page shows can be outdated after it. */
type Outcome = 'ledOn' | 'outdated' | undefined
interface Tap { args: unknown[], ended: Promise<Outcome> }

/**
 * Wraps what a tap starts. The page shows a progress bar while it runs, and a failure is caught and shown.
 * After a failure the page loads again, since somebody else may have been quicker, or only the answer was lost.
 * If the user has left the page before the answer, the page on which he then stands loads again, also after a success.
 *
 * The arguments of `run` say what is meant. While one tap is being answered, a second with the same arguments is a repeat and ignored.
 * Other arguments go out after the first, such as the right choice after a wrong one. A record with another `id` is another thing,
 * such as the next row of a list, and goes out at once. So what a tap is about belongs into the arguments, not into a variable beside them,
 * and a function among them must not be written anew for each tap.
 */
export function useAction<Args extends unknown[]>(action: (...args: Args) => unknown) {
  const page = inject(pageKey, undefined)
  /** By the id of the thing, the last tap that isn't answered. */
  const lastTaps = shallowReactive(new Map<string, Tap>())
  const running: RunningAction = shallowReactive({ page, isSlow: false })
  onScopeDispose(() => runningActions.delete(running))

  async function perform(args: Args, hasWaited = false): Promise<Outcome> {
    const timer = setTimeout(() => { running.isSlow = true }, 400)
    let isLeft = false
    let isOutdated = hasWaited && !!page && !page.isShown
    const noteLeaving = () => {
      isLeft = true
      // An action that leads to another page itself has ended by the next task.
      setTimeout(() => { isOutdated = true })
    }
    page?.hooks.hide.add(noteLeaving)
    try {
      await action(...args)
    }
    catch (error) {
      tellFailure(error)
      isOutdated = true
    }
    finally {
      clearTimeout(timer)
      page?.hooks.hide.delete(noteLeaving)
    }
    if (isOutdated) return 'outdated'
    if (isLeft) return 'ledOn'
  }

  /** Whether the same has been tapped and isn't answered yet, so that only its own button shows that it waits. */
  function isRepeat(...args: Args): boolean {
    const last = lastTaps.get(String(findId(args)))
    const meant = dropEvents(args)
    return last?.args.length === meant.length && meant.every((arg, i) => isAlike(arg, last.args[i]))
  }

  /** Whether nothing else has been tapped since. After a check, a question that doesn't name its subject may open only then. */
  const isLast = (...args: Args): boolean => newest.running === running && isAlike(args, newest.args)

  async function run(...args: Args): Promise<void> {
    // What a page that the user has left goes on to do by itself is no tap.
    if (page === topPage()) newest = { running, args: dropEvents(args) }
    if (isRepeat(...args)) return
    const thing = String(findId(args))
    const last = lastTaps.get(thing)
    const meant = dropEvents(args)
    const tap: Tap = { args: meant, ended: Promise.resolve(undefined) }
    lastTaps.set(thing, tap)
    runningActions.delete(running)
    runningActions.add(running)
    // Once an action has led to another page, a further tap on the old one means nothing any more.
    tap.ended = last ? last.ended.then(outcome => outcome === 'ledOn' ? outcome : perform(args, true)) : perform(args)
    const outcome = await tap.ended
    if (lastTaps.get(thing) === tap) lastTaps.delete(thing)
    if (!lastTaps.size) {
      runningActions.delete(running)
      running.isSlow = false
    }
    if (outcome === 'outdated') renewTopPage()
  }

  return readonly(reactive({ run, isRepeat, isLast, isRunning: computed(() => lastTaps.size > 0) }))
}
