import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { ask, logFault } from '@/common/request'

/** One page of a list as the back end gives it; the count may be a text. */
export interface ListPage<Row> { data?: Row[] | null, totalCount?: number | string }

/**
 * A list that is read page by page. The last wish wins: an answer that was asked for before a refresh is dropped.
 * After a failure the page number stands where it stood, so that no rows are skipped.
 */
export function useList<Row>(load: (current: number) => Promise<ListPage<Row>>) {
  const rows = shallowRef<Row[]>([])
  const totalCount = ref(0)
  /** A page is on its way. */
  const loading = ref(false)
  /** Every row is there. */
  const finished = ref(false)
  const failed = ref(false)
  /** The first answer has come; until then an empty list says nothing. */
  const isLoaded = ref(false)
  let current = 0
  let request = 0
  onScopeDispose(() => { request++ })

  async function loadPage(wanted: number) {
    const own = ++request
    loading.value = true
    failed.value = false
    try {
      const page = await ask(() => load(wanted))
      if (own !== request) return
      const added = page.data ?? []
      rows.value = wanted === 1 ? added : [...rows.value, ...added]
      totalCount.value = Number(page.totalCount ?? rows.value.length)
      finished.value = !added.length || rows.value.length >= totalCount.value
      current = wanted
      isLoaded.value = true
    }
    catch (error) {
      logFault(error)
      if (own === request) failed.value = true
    }
    finally {
      if (own === request) loading.value = false
    }
  }

  let refreshing: Promise<void> | undefined
  const refresh = () => refreshing = loadPage(1)
  /** For another question: what answered the last one goes at once. */
  const restart = () => {
    rows.value = []
    finished.value = false
    return refresh()
  }
  const loadMore = async () => {
    // Whoever has reached the end during a refresh gets the next page after it.
    for (let awaited; awaited !== refreshing;) await (awaited = refreshing)
    if (!loading.value && !finished.value) await loadPage(current + 1)
  }

  /** All that `<kz-refresh-list v-bind="list">` wants to know. */
  const list = computed(() => ({
    count: rows.value.length,
    finished: finished.value,
    failed: failed.value,
    onRefresh: refresh,
    onLoadMore: loadMore,
  }))

  return { rows, totalCount, loading, isLoaded, refresh, restart, loadMore, list }
}
