import type { VirtualizerHandle } from 'virtua/vue'
import { shallowRef, type Ref } from 'vue'
import { PAUSE, SCREENS_AHEAD } from '@/components/kit/kz-refresh-list/drawingAhead'
import { useTimers } from '@/composables/useTimers'

/** The steps are small, since the user may scroll on at any moment and would wait for the step to end. */
const STEP = 4

/**
 * Building a card takes a slow phone longer than a frame, so the next cards are built while the list stands still.
 * `indexes` is for the virtualizer's `keepMounted`; call `drawInPause` whenever the list has moved or changed.
 */
export function useRowsAhead(list: Readonly<Ref<VirtualizerHandle | null>>) {
  const indexes = shallowRef<number[]>([])
  const { after, stop } = useTimers()
  let timer: number | undefined

  function drawMore() {
    if (!list.value) return
    const { scrollOffset, findItemIndex } = list.value
    const first = findItemIndex(scrollOffset)
    const wanted = findItemIndex(scrollOffset + (1 + SCREENS_AHEAD) * innerHeight)
    const drawn = indexes.value.includes(first) ? indexes.value.at(-1)! : first
    const last = Math.min(wanted, drawn + STEP)
    indexes.value = Array.from({ length: last - first + 1 }, (_, i) => first + i)
    if (last < wanted) timer = after(16, drawMore)
  }

  function drawInPause() {
    stop(timer)
    timer = after(PAUSE, drawMore)
  }

  return { indexes, drawInPause }
}
