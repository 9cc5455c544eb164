import { ref } from 'vue'
import { formatDate, getPostTimeText, type Time } from '@/common/date'
import { onShow } from '@/platform/navigation'

/** The date in China. The app can stay open for days, so it is read anew whenever the page is shown. */
export function useToday() {
  const today = ref(formatDate(Date.now()))
  onShow(() => { today.value = formatDate(Date.now()) })
  return today
}

/** `getPostTimeText` for what isn't loaded again when the page is shown: what read 10:24 becomes 昨天 the next day. */
export function usePostTimeText(): (time: Time) => string {
  const today = useToday()
  return time => today.value && getPostTimeText(time)
}
