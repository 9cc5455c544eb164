/** For this many milliseconds after a change was shown, further ones are collected. */
const interval = 40

/** Shows a single change at once, and a burst of changes a few times a second, each item once. */
export function collectBursts<Item>(show: (item: Item) => void) {
  const waiting = new Set<Item>()
  let timer: ReturnType<typeof setTimeout> | undefined

  function showWaiting() {
    waiting.forEach(item => show(item))
    waiting.clear()
  }

  function startInterval() {
    timer = waiting.size ? setTimeout(startInterval, interval) : undefined
    showWaiting()
  }

  function add(item: Item) {
    waiting.add(item)
    if (!timer) startInterval()
  }

  function clear() {
    waiting.clear()
    clearTimeout(timer)
    timer = undefined
  }

  return { add, showWaiting, clear }
}
