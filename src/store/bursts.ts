/** Shows a single change at once. After each showing, further changes are collected for `interval` milliseconds, and then shown together, each item once. */
export function collectBursts<Item = void>(interval: number, show: (item: Item) => unknown) {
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
