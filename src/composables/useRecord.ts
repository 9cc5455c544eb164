import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { ask, logFault } from '@/common/request'

/** One record that a page works on. Until it is there the page sends nothing that belongs to it. */
export function useRecord<Record>(load: () => Promise<Record>) {
  const record = shallowRef<Record>()
  const loading = ref(false)
  const failed = ref(false)
  let request = 0
  onScopeDispose(() => { request++ })

  /** The record, or nothing when it failed or a newer wish came. */
  async function reload(): Promise<Record | undefined> {
    const own = ++request
    loading.value = true
    failed.value = false
    try {
      const loaded = await ask(load)
      if (own === request) return record.value = loaded
    }
    catch (error) {
      logFault(error)
      if (own === request) failed.value = true
    }
    finally {
      if (own === request) loading.value = false
    }
  }

  /** For `<record-frame v-bind="frame">`. */
  const frame = computed(() => ({ record: record.value, failed: failed.value, onRetry: () => void reload() }))

  return { record, loading, failed, reload, frame }
}
