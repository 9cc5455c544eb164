import { onScopeDispose, ref, shallowRef } from 'vue'
import { findTodoDays, TodoDirection, type TodoDayGroup, type TodoFilter } from '@/api/todo'
import { formatDate, formatWeekday } from '@/common/date'
import { ask, logFault } from '@/common/request'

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

  async function loadPage(type: TodoDirection, current: number, take: (added: TodoDayGroup[]) => void) {
    const own = ++request
    repeatLast = () => loadPage(type, current, take)
    loading.value = type
    failed.value = undefined
    try {
      const page = await ask(() => findTodoDays({ ...filter, type, current, pageSize: 5 }))
      if (own === request) take(page?.data ?? [])
    }
    catch (error) {
      logFault(error)
      if (own === request) failed.value = type
    }
    finally {
      if (own === request) loading.value = undefined
    }
  }

  /** Back to the first page. The old days stay until it is there. */
  const reload = () => loadPage(LATER, 1, (added) => {
    days.value = withToday(added)
    loadedPages = { [EARLIER]: 0, [LATER]: 1 }
    isFinished.value = { [EARLIER]: false, [LATER]: !added.length }
  })

  /** For another filter: the days that answered the last one go at once. */
  function restart() {
    days.value = []
    return reload()
  }

  async function loadMore(type: TodoDirection) {
    if (loading.value || isFinished.value[type] || !days.value.length) return
    await loadPage(type, loadedPages[type] + 1, (page) => {
      // When a day has gained its first to-do meanwhile, the pages have shifted and one day comes again.
      const added = page.filter(({ expDate }) => !days.value.some(day => day.expDate === expDate))
      days.value = type === EARLIER ? [...added, ...days.value] : [...days.value, ...added]
      loadedPages[type]++
      isFinished.value[type] = !page.length
    })
  }

  return { days, loading, failed, isFinished, reload, restart, loadMore, retry: () => repeatLast?.() }
}
