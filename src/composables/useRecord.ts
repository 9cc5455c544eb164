import { computed, shallowRef } from 'vue'
import { useLoad } from './useLoad'

/** Loads the one record that a page works on. Only the newest request's answer is kept. */
export function useRecord<Record>(load: () => Promise<Record>) {
  const record = shallowRef<Record>()
  const { loading, failed, run } = useLoad()
  let offersRetry = false

  /** Resolves with the record, or with undefined if the load failed or a newer one has started. */
  async function reload(): Promise<Record | undefined> {
    const isLoaded = await run(load, (loaded) => { record.value = loaded }, () => !offersRetry || record.value != null)
    return isLoaded ? record.value : undefined
  }

  /** For `<record-frame v-bind="frame">`. */
  const frame = computed(() => ({ record: record.value, failed: failed.value, onRetry: () => void reload() }))

  return {
    record,
    loading,
    reload,
    // Whoever takes one of these shows a failure with a button to try again. Elsewhere nothing would tell that something is missing.
    get failed() {
      offersRetry = true
      return failed
    },
    get frame() {
      offersRetry = true
      return frame
    },
  }
}
