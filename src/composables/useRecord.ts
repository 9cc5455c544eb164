import { computed, shallowRef } from 'vue'
import { useLoad } from './useLoad'

/** Loads the one record that a page works on. Only the newest request's answer is kept. */
export function useRecord<Record>(load: () => Promise<Record>) {
  const record = shallowRef<Record>()
  const { loading, failed: hasFailed, failedText, run } = useLoad()
  let isFailureShown = false

  /** Resolves with the record, or with undefined if the load failed or a newer one has started. */
  async function reload(): Promise<Record | undefined> {
    const isLoaded = await run(load, (loaded) => { record.value = loaded }, () => !isFailureShown || record.value != null)
    return isLoaded ? record.value : undefined
  }

  /** Whoever reads it shows the failure, with a button to try again. Elsewhere nothing would tell that something is missing. */
  const failed = computed(() => {
    isFailureShown = true
    return hasFailed.value
  })

  /** For `<record-frame v-bind="frame">`. */
  const frame = computed(() => ({ record: record.value, failed: failed.value, failedText: failedText.value, onRetry: () => void reload() }))

  return { record, loading, failed, reload, frame }
}
