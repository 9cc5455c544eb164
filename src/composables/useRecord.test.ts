import { expect, test, vi } from 'vitest'
import { NO_NETWORK } from '@/common/answers'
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

test('the failed state tells why the back end has refused, but not once an answer is lost', async () => {
  const load = vi.fn().mockRejectedValueOnce({ code: 5000, message: '您暂无收款单功能使用权限' }).mockRejectedValue(NO_NETWORK)
  const { reload, frame } = useRecord(load)
  const texts = []
  for (const _ of [1, 2]) {
    await reload()
    texts.push(frame.value.failedText)
  }
  expect(texts).toEqual(['您暂无收款单功能使用权限', undefined])
})
