import { ref } from 'vue'
import { formatDate } from '@/common/date'
import { onShow } from '@/platform/navigation'

/** The date in China. The app can stay open for days, so it is read anew whenever the page is shown. */
export function useToday() {
  const today = ref(formatDate(Date.now()))
  onShow(() => { today.value = formatDate(Date.now()) })
  return today
}
