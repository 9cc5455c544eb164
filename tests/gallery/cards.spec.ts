import { expect, test } from './gallery'

test('the votes of a discussion come page by page, the ended ones apart', async ({ openDemo }) => {
  const page = await openDemo('tool-list', '顾明远')
  await expect(page.getByText('立即投票')).toBeVisible()
  await page.getByRole('tab', { name: '已完结（12）' }).click()
  await expect(page.getByText('立即投票')).toBeHidden()
  const rows = page.getByText('发起：')
  await expect(rows).toHaveCount(10)
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows).toHaveCount(12)
  await rows.last().scrollIntoViewIfNeeded()
  await expect(page.getByText('没有更多了')).toBeVisible()
})
