import { computed, ref } from 'vue'

/** The rows of a list that may have a thousand, drawn in steps as the user scrolls. */
export function useRowsInSteps<Row>(all: () => Row[]) {
  /** More than a screen takes, however it is turned, also if another app shares it at first. A list that doesn't fill it couldn't be scrolled, and would end there. */
  const step = Math.ceil(Math.max(screen.width, screen.height) / 60)
  const limit = ref(step)
  const drawn = computed(() => all().slice(0, limit.value))

  function handleScroll({ currentTarget }: Event) {
    const { scrollTop, clientHeight, scrollHeight } = currentTarget as HTMLElement
    if (scrollTop + 2 * clientHeight > scrollHeight && limit.value < all().length) limit.value += step
  }

  return { drawn, handleScroll }
}
