import { computed, inject, onScopeDispose, reactive, readonly, shallowReactive } from 'vue'
import { tellFailure } from '@/common/failures'
import { pageKey, renewTopPage, type OpenedPage } from '@/platform/navigation'

/** The running actions that take longer than a moment, each with the page on which it was started. */
const slowActions = shallowReactive(new Set<{ page?: OpenedPage }>())
export const isWaiting = (page: OpenedPage): boolean => [...slowActions].some(action => action.page === page)

/**
 * Wraps what a tap starts. Further taps are ignored while it runs, the page shows a progress bar, and a failure is caught and shown.
 * After a failure the page loads again, since somebody else may have been quicker, or only the answer was lost.
 * If the user has left the page before the answer, the page on which he then stands loads again, also after a success.
 * Where each row of a list has its own button, `rowOf` gets the arguments of `run` and answers the row. Then only taps in the same row are ignored.
 */
export function useAction<Args extends unknown[]>(action: (...args: Args) => unknown, rowOf?: (...args: Args) => unknown) {
  const runningRows = shallowReactive(new Set<unknown>())
  const page = inject(pageKey, undefined)
  const slowAction = { page }
  onScopeDispose(() => slowActions.delete(slowAction))

  async function run(...args: Args): Promise<void> {
    const row = rowOf?.(...args)
    if (runningRows.has(row)) return
    runningRows.add(row)
    const timer = setTimeout(() => slowActions.add(slowAction), 400)
    let isOutdated = false
    // An action that leads to another page itself has ended by the next task.
    const noteLeaving = () => void setTimeout(() => { isOutdated = true })
    page?.hooks.hide.add(noteLeaving)
    try {
      await action(...args)
    }
    catch (error) {
      tellFailure(error)
      isOutdated = true
    }
    finally {
      runningRows.delete(row)
      clearTimeout(timer)
      if (!runningRows.size) slowActions.delete(slowAction)
      page?.hooks.hide.delete(noteLeaving)
    }
    if (isOutdated) renewTopPage()
  }

  return readonly(reactive({ run, isRunning: computed(() => runningRows.size > 0) }))
}
