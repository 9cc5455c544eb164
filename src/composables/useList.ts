import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { retryOnPage } from '@/common/catchingUp'
import { tellWhileHere } from '@/common/failures'
import { topPage } from '@/platform/navigation'

/** One page of a list as the back end gives it; the count may be a text. */
export interface ListPage<Row> { data?: Row[] | null, totalCount?: number | string }

/**
 * A list that is read page by page. The newest request wins: an answer that was asked for before a refresh is dropped.
 * After a failure the page number stands where it stood, so that no rows are skipped.
 */
export function useList<Row>(load: (current: number) => Promise<ListPage<Row>>) {
  const rows = shallowRef<Row[]>([])
  const totalCount = ref(0)
  /** True while a page of rows is loading. */
  const loading = ref(false)
  /** True once all rows are loaded. */
  const finished = ref(false)
  const failed = ref(false)
  /** True once the first answer has arrived. Before that, no rows doesn't mean an empty list. */
  const isLoaded = ref(false)
  let current = 0
  let request = 0
  onScopeDispose(() => { request++ })

  /** From the first page on, the loaded pages replace what is shown. */
  async function loadPages(first: number, last = first) {
    const own = ++request
    const page = topPage()
    const tell = tellWhileHere()
    const isWanted = () => own === request
    const loadAll = () => Promise.all(Array.from({ length: last - first + 1 }, (_, i) => load(first + i)))

    function show(pages: ListPage<Row>[]) {
      if (!isWanted()) return
      const added = pages.flatMap(page => page.data ?? [])
      const { data, totalCount: count } = pages.at(-1)!
      rows.value = first === 1 ? added : [...rows.value, ...added]
      totalCount.value = Number(count ?? rows.value.length)
      finished.value = !data?.length || rows.value.length >= totalCount.value
      current = last
      isLoaded.value = true
      failed.value = false
    }

    loading.value = true
    failed.value = false
    try {
      show(await loadAll())
    }
    catch (error) {
      tell(error)
      if (!isWanted()) return
      failed.value = true
      // The old rows stay on the screen after a failed refresh, and must not stay outdated.
      if (first === 1 && rows.value.length) retryOnPage(page, () => loadAll().then(show), isWanted)
    }
    finally {
      if (isWanted()) loading.value = false
    }
  }

  let refreshing: Promise<void> | undefined
  /** Begins anew with the first page. A renewal loads all the pages that are shown, so that the user keeps his place. */
  const refresh = (isRenewal = false) => refreshing = loadPages(1, isRenewal && rows.value.length ? current : 1)
  const renew = () => refresh(true)
  /** Reloads for a changed search or filter, and clears the old rows at once. */
  const restart = () => {
    rows.value = []
    finished.value = false
    return refresh()
  }
  const loadMore = async () => {
    // If the end is reached during a refresh, the next page is loaded after the refresh.
    for (let awaited; awaited !== refreshing;) await (awaited = refreshing)
    if (!loading.value && !finished.value) await loadPages(current + 1)
  }

  /** The props for `<kz-refresh-list v-bind="list">`. */
  const list = computed(() => ({
    count: rows.value.length,
    finished: finished.value,
    failed: failed.value,
    onRefresh: () => refresh(),
    onLoadMore: loadMore,
  }))

  return { rows, totalCount, loading, isLoaded, refresh, renew, restart, loadMore, list }
}
