import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { NO_NETWORK } from '@/common/answers'
import { useList } from './useList'

test('whoever reaches the end during a refresh gets the next page after it', async () => {
  const { rows, refresh, loadMore } = effectScope().run(() => useList(async current => ({ data: [current], totalCount: 3 })))!
  void refresh()
  void refresh()
  await loadMore()
  expect(rows.value).toEqual([1, 2])
})

test('a renewed list keeps its length, and goes on with the page after it', async () => {
  const { rows, renew, loadMore } = effectScope().run(() => useList(async current => ({ data: [current], totalCount: 9 })))!
  for (const step of [renew, loadMore, renew]) await step()
  expect(rows.value).toEqual([1, 2])
  await loadMore()
  expect(rows.value).toEqual([1, 2, 3])
})

test('a row that newer ones have moved onto the next page stands only once', async () => {
  let all = ['c', 'b', 'a']
  const load = async (current: number) => ({ data: all.slice(2 * current - 2, 2 * current), totalCount: all.length })
  const { rows, refresh, loadMore, list } = effectScope().run(() => useList(load))!
  await refresh()
  all = ['d', ...all]
  await loadMore()
  expect([rows.value, list.value.finished]).toEqual([['c', 'b', 'a'], true])
})

test('a row that has changed before it comes again stands only once, as it is by then', async () => {
  const load = vi.fn().mockResolvedValueOnce({ data: [{ id: 1, state: 'open' }], totalCount: 2 }).mockResolvedValueOnce({ data: [{ id: 1, state: 'closed' }], totalCount: 3 })
  const { rows, refresh, loadMore } = effectScope().run(() => useList(load))!
  await refresh()
  await loadMore()
  expect(rows.value).toEqual([{ id: 1, state: 'closed' }])
})

test('rows that were removed above make the list skip none', async () => {
  let all = ['a', 'b', 'c', 'd', 'e']
  const load = async (current: number) => ({ data: all.slice(2 * current - 2, 2 * current), totalCount: all.length })
  const { rows, refresh, loadMore } = effectScope().run(() => useList(load))!
  await refresh()
  all = all.slice(1)
  await loadMore()
  expect(rows.value).toEqual(['b', 'c', 'd', 'e'])
})

test('a renewal of several pages needn\'t begin anew when one call is lost', async () => {
  const load = vi.fn(async (current: number) => ({ data: [`${current}`], totalCount: 2 }))
  const { rows, list, refresh, loadMore, renew } = effectScope().run(() => useList(load))!
  await refresh()
  await loadMore()
  load.mockRejectedValueOnce(NO_NETWORK)
  await renew()
  expect([rows.value, list.value.failed, load.mock.calls.length]).toEqual([['1', '2'], false, 5])
})

test('rows that a failed refresh has left on the screen are renewed a moment later', async () => {
  vi.useFakeTimers()
  const load = vi.fn().mockResolvedValueOnce({ data: ['old'] }).mockRejectedValueOnce({ code: 5000 }).mockResolvedValue({ data: ['new'] })
  const { rows, refresh, list } = effectScope().run(() => useList(load))!
  await refresh()
  await refresh()
  expect([rows.value, list.value.failed]).toEqual([['old'], true])
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  expect([rows.value, list.value.failed]).toEqual([['new'], false])
})

test('whoever goes on after a failed refresh gets the new rows above the next page', async () => {
  const load = vi.fn(async (current: number) => ({ data: [`old ${current}`], totalCount: 3 }))
  const { rows, refresh, loadMore } = effectScope().run(() => useList(load))!
  await refresh()
  load.mockRejectedValueOnce({ code: 5000 })
  await refresh()
  load.mockImplementation(async current => ({ data: [`new ${current}`], totalCount: 3 }))
  await loadMore()
  expect(rows.value).toEqual(['new 1', 'new 2'])
})
