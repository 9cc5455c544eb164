import { computed, ref, shallowRef } from 'vue'
import type { Id } from '@/common/call'
import { tryTwice } from '@/common/catchingUp'
import { useLoad } from './useLoad'

/** One page of a list as the back end gives it; the count may be a text. */
export interface ListPage<Row> { data?: Row[] | null, totalCount?: number | string }

/** Rows that have come in above move older ones onto the next page. Each still stands only once, as it was loaded last. */
function addRows<Row>(shown: Row[], added: Row[]): Row[] {
  const keyOf = (row: Row) => (row as { id?: Id }).id ?? JSON.stringify(row)
  return [...new Map([...shown, ...added].map(row => [keyOf(row), row])).values()]
}

/** A list that is read page by page. After a failure the page number stands where it stood, so that no rows are skipped. */
export function useList<Row>(load: (current: number) => Promise<ListPage<Row>>) {
  const rows = shallowRef<Row[]>([])
  const totalCount = ref(0)
  /** True once all rows are loaded. */
  const finished = ref(false)
  /** True once the first answer has arrived. Before that, no rows doesn't mean an empty list. */
  const isLoaded = ref(false)
  /** `loading` is true while a page of rows is on its way. */
  const { loading, failed, failedText, run } = useLoad()
  /** The number of the last page that is shown. */
  let current = 0
  /** How many rows the shown pages have brought, with those that came twice. */
  let loadedCount = 0
  /** A refresh was asked for and hasn't been answered, so the rows on the screen are still the old ones. */
  let isOutdated = false
  /** The last refresh, which may be over. */
  let refreshing: Promise<void> | undefined

  /** From the first page on, the loaded pages replace what is shown. */
  async function loadPages(first: number, last: number) {
    const loadPage = (page: number) => first === last ? load(page) : tryTwice(() => load(page))
    const loadAll = () => Promise.all(Array.from({ length: last - first + 1 }, (_, i) => loadPage(first + i)))

    function show(pages: ListPage<Row>[]) {
      const added = pages.flatMap(page => page.data ?? [])
      const { data, totalCount: count } = pages.at(-1)!
      loadedCount = first === 1 ? added.length : loadedCount + added.length
      rows.value = first === 1 ? added : addRows(rows.value, added)
      totalCount.value = Number(count ?? rows.value.length)
      finished.value = !data?.length || loadedCount >= totalCount.value
      current = last
      isOutdated = false
      isLoaded.value = true
    }

    if (first === 1) isOutdated = true
    await run(loadAll, show, () => isOutdated && rows.value.length > 0)
  }

  /**
   * Begins anew with the first page. A renewal loads all the pages that are shown, so that the user keeps his place.
   * With `onShow(refresh)`, whoever comes back to the page finds only the first page of the list, and with `onShow(renew)` all the rows that he had.
   */
  function refresh(isRenewal = false): Promise<void> {
    refreshing = loadPages(1, isRenewal && rows.value.length ? current : 1)
    return refreshing
  }
  const renew = () => refresh(true)

  /** Reloads for a changed search or filter, and clears the old rows at once. */
  function restart(): Promise<void> {
    rows.value = []
    finished.value = false
    return refresh()
  }

  async function loadMore(): Promise<void> {
    // Only the refresh knows which page is the next.
    const awaited = refreshing
    await awaited
    if (refreshing !== awaited) return loadMore()
    if (loading.value || finished.value) return
    const countBefore = totalCount.value
    await loadPages(isOutdated ? 1 : current + 1, current + 1)
    // Rows that were removed above have moved others onto the pages before this one. The count of an open-ended list is infinite until its end.
    if (totalCount.value < countBefore && countBefore < Infinity) await renew()
  }

  /** The props for `<kz-refresh-list v-bind="list">`. */
  const list = computed(() => ({
    count: rows.value.length,
    finished: finished.value,
    failed: failed.value,
    failedText: failedText.value,
    onRefresh: () => refresh(),
    onLoadMore: loadMore,
  }))

  return { rows, totalCount, loading, isLoaded, refresh, renew, restart, loadMore, list }
}
