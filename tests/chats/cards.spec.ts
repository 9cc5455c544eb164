import { expect, test } from '../world'

test('the parties of a signed contract agree to change it', async ({ openAs }) => {
  const [gu, lin] = [await openAs('顾明远', 'pages/chat/chat'), await openAs('林嘉树', 'pages/chat/chat')]
  for (const phone of [gu, lin]) await phone.getByText('储能电池采购合同').click()

  await gu.getByRole('button', { name: '更多', exact: true }).click()
  await gu.getByRole('button', { name: '改约' }).click()
  for (const phone of [gu, lin]) await expect(phone.getByRole('timer')).toHaveText(/^23:59:\d\d$/)

  await lin.getByRole('button', { name: '未操作' }).click()
  await expect(lin.getByText('您是该项目合约中的: 乙方代表')).toBeVisible()
  await lin.getByRole('button', { name: '同意', exact: true }).click()
  for (const phone of [gu, lin]) {
    await expect(phone.getByText('改约申请已通过').last()).toBeVisible()
    await expect(phone.getByText('合同拟定中')).toBeVisible()
  }
})

test('a vote ends by the server\'s clock and stays ended', async ({ openAs, backend }) => {
  const { tool: { voteQuestion: question }, vote: { expireTime } } = backend.demo.discussions.runningVote

  const phone = await openAs('顾明远', 'pages/chat/chat')
  const chat = phone.getByText('并网验收方案议事')
  await expect(chat).toBeVisible()
  await phone.route('**/getServerTimestamp', route => route.fulfill({ json: { code: 1000, data: expireTime - 60_000 } }))
  // By this phone's clock the vote ended long ago.
  await phone.clock.setSystemTime(Date.now() + 3 * 3600_000)
  await chat.click()
  const article = phone.getByRole('article').filter({ hasText: question })
  await expect(article.getByRole('timer')).toHaveText(/^00:00:\d\d$/)
  await phone.clock.fastForward(60_000)
  await expect(article.getByText('已完结')).toBeVisible()

  // The card's new state is written to the device a moment later.
  const readDevice = async () => JSON.stringify(await phone.context().storageState({ indexedDB: true }))
  await expect.poll(readDevice).toMatch(new RegExp(`${question}\\W+voteStatus\\W+3`))
  await phone.route('**/discussion-vote/get/*', route => route.abort())
  await phone.reload()
  await expect(article.getByText('已完结')).toBeVisible()
})
