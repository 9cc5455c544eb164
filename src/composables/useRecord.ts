import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { tryLater } from '@/common/catchingUp'
import { ask, logFault } from '@/common/request'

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
    loading.value = true
    failed.value = false
    try {
      const loaded = await ask(load)
      if (own === request) return record.value = loaded
    }
    catch (error) {
      logFault(error)
      if (own !== request) return
      failed.value = true
      if (record.value != null) renewLater(own)
    }
    finally {
      if (own === request) loading.value = false
    }
  }

  /** A record that is on the screen stays there after a failure, without a button for a retry, and must not stay outdated. */
  function renewLater(own: number) {
    const isWanted = () => own === request
    tryLater(async () => {
      const loaded = await load()
      if (!isWanted()) return
      record.value = loaded
      failed.value = false
    }, isWanted)
  }

  /** For `<record-frame v-bind="frame">`. */
  const frame = computed(() => ({ record: record.value, failed: failed.value, onRetry: () => void reload() }))

  return { record, loading, failed, reload, frame }
}
