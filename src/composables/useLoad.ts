import { onScopeDispose, ref } from 'vue'
import { retryOnPage } from '@/common/catchingUp'
import { findRefusal, tellWhileHere } from '@/common/failures'
import { noteLoad } from '@/common/onceSteps'
import { topPage } from '@/platform/navigation'

/** What `useRecord` and `useList` have in common: of several loads only the newest counts, and none once its page is closed. */
export function useLoad() {
  const loading = ref(false)
  const failed = ref(false)
  /** For the failed state: whoever may not see something reads so, and isn't told to try again later. */
  const failedText = ref<string>()
  let newest = 0
  onScopeDispose(() => { newest++ })

  /**
   * Loads, and gives the answer to `show`. Resolves with false if the load failed or a newer one has started.
   * `isUnseen` tells whether the screen doesn't show a failure, as where an older answer stays. No button offers a retry there, so the load is repeated in the background.
   */
  async function run<Answer>(load: () => Promise<Answer>, show: (answer: Answer) => void, isUnseen: () => boolean): Promise<boolean> {
    const own = ++newest
    const page = topPage()
    const tell = tellWhileHere()
    const isWanted = () => own === newest

    async function loadAndShow() {
      const noteShown = noteLoad()
      const answer = await load()
      if (!isWanted()) return false
      failed.value = false
      show(answer)
      noteShown()
      return true
    }

    loading.value = true
    failed.value = false
    try {
      return await loadAndShow()
    }
    catch (reason) {
      tell(reason)
      if (!isWanted()) return false
      failed.value = true
      failedText.value = findRefusal(reason)
      // Only the next drawing of the page tells whether it shows the failure.
      retryOnPage(page, loadAndShow, () => isWanted() && isUnseen())
      return false
    }
    finally {
      if (isWanted()) loading.value = false
    }
  }

  return { loading, failed, failedText, run }
}
