import { reactive, readonly, ref } from 'vue'
import { showToast } from '@/platform/feedback'

/** Ends a failure. What the back end refused has been shown; that it gave no answer is told now. */
export function tellFailure(error: unknown): void {
  if (!(error instanceof Error)) return
  console.error('at composables/useAction:', error)
  showToast('网络异常，请稍后重试')
}

/** What a tap starts. It runs once however often it is tapped; the button shows `isRunning`. A failure ends here. */
export function useAction<Args extends unknown[]>(action: (...args: Args) => unknown) {
  const isRunning = ref(false)

  async function run(...args: Args): Promise<void> {
    if (isRunning.value) return
    isRunning.value = true
    try {
      await action(...args)
    }
    catch (error) {
      tellFailure(error)
    }
    finally {
      isRunning.value = false
    }
  }

  return readonly(reactive({ run, isRunning }))
}
