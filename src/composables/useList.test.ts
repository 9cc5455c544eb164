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
