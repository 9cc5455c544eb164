import { happened } from '../../backend/core/happened'
import { startDiscussionVote } from '../../backend/discussions/tools'
import { expect, test } from './gallery'

test('the votes of a discussion come page by page, the ended ones apart', async ({ openDemo, backend: { api, demo } }) => {
  const { gridAcceptance } = demo.discussions
  const userId = demo.users.gu.id
  // Three of the discussion's votes have ended already.
  for (let number = 4; number <= 12; number++) {
    happened(2, () => startDiscussionVote(api, gridAcceptance, { userId, userIds: [userId], question: `第${number}项`, minutes: 5 }))
  }
  api.deadlines.endDue()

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
