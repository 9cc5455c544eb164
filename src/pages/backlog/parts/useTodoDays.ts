import { onScopeDispose, ref, shallowRef } from 'vue'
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

  /** Back to the first page. The old days stay until it is there. */
  const reload = () => loadPage(LATER, () => Promise.all([findPage(LATER, 1), looksBack() ? findPage(EARLIER, 1) : undefined]), ([later, earlier]) => {
    days.value = [...earlier ?? [], ...withToday(later)]
    loadedPages = { [EARLIER]: earlier ? 1 : 0, [LATER]: 1 }
    isFinished.value = { [EARLIER]: earlier?.length === 0, [LATER]: !later.length }
  })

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

  return { days, loading, failed, isFinished, looksBack, reload, restart, loadMore, retry: () => repeatLast?.() }
}
