import { nextTick, onScopeDispose, ref, shallowRef, watch } from 'vue'
import { findTodoDays, TodoDirection, TodoStatus, type TodoDayGroup, type TodoFilter } from '@/api/todo'
import { formatDate, formatWeekday } from '@/common/date'
import { tellWhileHere } from '@/common/failures'

const { EARLIER, LATER } = TodoDirection

/** Today heads the first page even when nothing is due. */
function withToday(days: TodoDayGroup[]): TodoDayGroup[] {
  const expDate = formatDate(Date.now())
  if (days.some(day => day.expDate === expDate)) return days
  return [{ expDate, weekday: formatWeekday(expDate), unTaskCount: 0, taskList: [] }, ...days]
}

/** The days with to-dos, a list that begins today and grows at both ends. One page loads at a time, and a restart drops what was under way. */
export function useTodoDays(filter: TodoFilter) {
  const days = shallowRef<TodoDayGroup[]>([])
  const loading = ref<TodoDirection>()
  const failed = ref<TodoDirection>()
  const isFinished = ref({ [EARLIER]: false, [LATER]: false })
  let loadedPages = { [EARLIER]: 0, [LATER]: 0 }
  let request = 0
  let repeatLast: (() => Promise<void>) | undefined
  onScopeDispose(() => { request++ })

  const findPage = async (type: TodoDirection, current: number) => (await findTodoDays({ ...filter, type, current, pageSize: 5 }))?.data ?? []
  /** What is done or overdue lies mostly before today. */
  const looksBack = () => filter.status === TodoStatus.DONE || filter.status === TodoStatus.OVERDUE

  async function loadPage<Page>(type: TodoDirection, find: () => Promise<Page>, take: (page: Page) => void) {
    const own = ++request
    const tell = tellWhileHere()
    repeatLast = () => loadPage(type, find, take)
    loading.value = type
    failed.value = undefined
    try {
      const page = await find()
      if (own === request) take(page)
    }
    catch (error) {
      tell(error)
      if (own === request) failed.value = type
    }
    finally {
      if (own === request) loading.value = undefined
    }
  }

  const findPages = (type: TodoDirection, count: number) => Promise.all(Array.from({ length: count }, (_, i) => findPage(type, i + 1)))

  async function loadFirst(laterCount: number, earlierCount: number) {
    await loadPage(LATER, () => Promise.all([findPages(LATER, laterCount), findPages(EARLIER, earlierCount)]), ([later, earlier]) => {
      days.value = [...earlier.toReversed().flat(), ...withToday(later.flat())]
      loadedPages = { [EARLIER]: earlierCount, [LATER]: laterCount }
      isFinished.value = { [EARLIER]: earlier.at(-1)?.length === 0, [LATER]: !later.at(-1)!.length }
    })
  }

  /** Back to the first page. The old days stay until it is there. */
  const reload = () => loadFirst(1, looksBack() ? 1 : 0)
  /** Loads again what is shown, so that the reader keeps his place. */
  const renew = () => days.value.length ? loadFirst(loadedPages[LATER], loadedPages[EARLIER]) : reload()

  /** For another filter: the days that answered the last one go at once. */
  function restart() {
    days.value = []
    return reload()
  }

  async function loadMore(type: TodoDirection) {
    if (loading.value || isFinished.value[type] || !days.value.length) return
    await loadPage(type, () => findPage(type, loadedPages[type] + 1), (page) => {
      // When a day has gained its first to-do meanwhile, the pages have shifted and one day comes again.
      const added = page.filter(({ expDate }) => !days.value.some(day => day.expDate === expDate))
      days.value = type === EARLIER ? [...added, ...days.value] : [...days.value, ...added]
      loadedPages[type]++
      isFinished.value[type] = !page.length
    })
  }

  /** Ends once no page is on its way, and the last one stands on the screen. */
  async function untilLoaded(): Promise<void> {
    while (loading.value) {
      await new Promise<void>((resolve) => {
        watch(loading, () => resolve(), { once: true, flush: 'sync' })
      })
    }
    await nextTick()
  }

  return { days, loading, failed, isFinished, looksBack, reload, renew, restart, loadMore, untilLoaded, retry: () => repeatLast?.() }
}
