import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { retryOnPage } from '@/common/catchingUp'
import { tellWhileHere } from '@/common/failures'
import { topPage } from '@/platform/navigation'

/** Loads the one record that a page works on. Only the newest request's answer is kept. */
export function useRecord<Record>(load: () => Promise<Record>) {
  const record = shallowRef<Record>()
  const loading = ref(false)
  const failed = ref(false)
  let request = 0
  onScopeDispose(() => { request++ })

  /** Resolves with the record, or with undefined if the load failed or a newer one has started. */
  async function reload(): Promise<Record | undefined> {
    const own = ++request
    const page = topPage()
    const tell = tellWhileHere()
    const isWanted = () => own === request

    function show(loaded: Record): Record | undefined {
      if (!isWanted()) return
      failed.value = false
      return record.value = loaded
    }

    loading.value = true
    failed.value = false
    try {
      return show(await load())
    }
    catch (error) {
      tell(error)
      if (!isWanted()) return
      failed.value = true
      // A record that is on the screen stays there without a button for a retry, and must not stay outdated.
      if (record.value != null) retryOnPage(page, () => load().then(show), isWanted)
    }
    finally {
      if (isWanted()) loading.value = false
    }
  }

  /** For `<record-frame v-bind="frame">`. */
  const frame = computed(() => ({ record: record.value, failed: failed.value, onRetry: () => void reload() }))

  return { record, loading, failed, reload, frame }
}
