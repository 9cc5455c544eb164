import { inject, onScopeDispose, reactive, readonly, ref, shallowReactive } from 'vue'
import { tellFailure } from '@/common/request'
import { pageKey, type OpenedPage } from '@/platform/navigation'

/** The running actions that take longer than a moment, each with the page on which it was started. */
const slowActions = shallowReactive(new Set<{ page?: OpenedPage }>())
export const isWaiting = (page: OpenedPage): boolean => [...slowActions].some(action => action.page === page)

/** Wraps what a tap starts. Further taps are ignored while it runs, the page shows a progress bar, and a failure is caught and shown. */
export function useAction<Args extends unknown[]>(action: (...args: Args) => unknown) {
  const isRunning = ref(false)
  const own = { page: inject(pageKey, undefined) }
  onScopeDispose(() => slowActions.delete(own))

  async function run(...args: Args): Promise<void> {
    if (isRunning.value) return
    isRunning.value = true
    const timer = setTimeout(() => slowActions.add(own), 400)
    try {
      await action(...args)
    }
    catch (error) {
      tellFailure(error)
    }
    finally {
      isRunning.value = false
      clearTimeout(timer)
      slowActions.delete(own)
    }
  }

  return readonly(reactive({ run, isRunning }))
}
