import { computed } from 'vue'
import type { Id } from '@/common/call'
import { useRecord } from '@/composables/useRecord'
import { commentStore } from '@/store/commentStore'

/** The page's circle and the user's standing in it. What an earlier page has loaded of this circle is shown until `reload` answers. */
export function useCircle(id: Id) {
  const { reload, frame } = useRecord(() => commentStore.loadCircle(id))
  const circle = computed(() => commentStore.circles[id])
  return {
    circle,
    reload,
    frame: computed(() => ({ ...frame.value, record: circle.value, goneText: '圈子不存在' })),
    isManager: computed(() => commentStore.isCircleManager(id)),
    isOutside: computed(() => commentStore.isOutCircle(id)),
  }
}
