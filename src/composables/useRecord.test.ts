import { expect, test, vi } from 'vitest'
import { useRecord } from './useRecord'

test.each([
  ['is loaded again where nothing on the screen tells of the failure', 'record', 2],
  ['waits for a tap where the failure is shown', 'frame', 1],
] as const)('a record whose first load fails %s', async (_, shown, tries) => {
  vi.useFakeTimers()
  const load = vi.fn(async () => 1).mockRejectedValueOnce({ code: 5000 })
  const loaded = useRecord(load)
  void loaded[shown].value
  await loaded.reload()
  await vi.runAllTimersAsync()
  expect(load).toHaveBeenCalledTimes(tries)
})
