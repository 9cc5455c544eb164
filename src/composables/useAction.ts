import { reactive, readonly, ref } from 'vue'

/**
 * What a tap starts. It runs once however often it is tapped; the button shows `isRunning`.
 * A failure has been told by whoever failed, so it ends here.
 */
export function useAction<Args extends unknown[]>(action: (...args: Args) => unknown) {
  const isRunning = ref(false)

  async function run(...args: Args): Promise<void> {
    if (isRunning.value) return
    isRunning.value = true
    try {
      await action(...args)
    }
    catch (error) {
      if (error instanceof Error) console.error('at composables/useAction:', error)
    }
    finally {
      isRunning.value = false
    }
  }

  return readonly(reactive({ run, isRunning }))
}
