import { expect, test } from 'vitest'
import { effectScope } from 'vue'
import { useList } from './useList'

test('whoever reaches the end during a refresh gets the next page after it', async () => {
  const { rows, refresh, loadMore } = effectScope().run(() => useList(async current => ({ data: [current], totalCount: 3 })))!
  void refresh()
  void refresh()
  await loadMore()
  expect(rows.value).toEqual([1, 2])
})

test('a renewed list keeps its length in one request, and goes on with the page after it', async () => {
  const asked: number[][] = []
  const { rows, renew, loadMore } = effectScope().run(() => useList(async (current, pageCount) => {
    asked.push([current, pageCount])
    return { data: Array.from({ length: pageCount }, (_, index) => current + index), totalCount: 9 }
  }))!
  for (const step of [renew, loadMore, renew, loadMore]) await step()
  expect(asked).toEqual([[1, 1], [2, 1], [1, 2], [3, 1]])
  expect(rows.value).toEqual([1, 2, 3])
})
