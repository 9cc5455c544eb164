import { addReply } from '../../backend/comments/comments'
import { recordChoice } from '../../backend/votes/votes'
import { postReply } from '../../src/api/sharedGovernance'
import { VoteChoice } from '../../src/api/vote'
import { expect, test } from '../world'

const path = 'pages/space-details/components/pro/shared-governance/shared-governance'

test('a member answers an opinion, and a governor pages to the reply and deletes it', async ({ backend, openAs }) => {
  const { api, demo } = backend
  for (let i = 1; i <= 10; i++) addReply(api, demo.governance.opinions.payments, demo.users.zhou.id, `补充${i}`)
  const spaceId = demo.spaces.storage.space.id

  const lin = await openAs('林嘉树', path, { spaceId, isAdmin: 0 })
  await lin.getByRole('article').filter({ hasText: '20 万元' }).getByRole('button', { name: '回复' }).tap()
  await lin.getByPlaceholder('回复 周雅宁').fill('我也赞成')
  await lin.getByLabel('表情').tap()
  await lin.getByRole('button', { name: '😀' }).tap()
  await lin.getByRole('button', { name: '发送' }).tap()
  await expect(lin.getByText('补充1', { exact: true })).toBeVisible()

  const gu = await openAs('顾明远', path, { spaceId, isAdmin: 1 })
  await gu.getByText('展开更多13条').tap()
  await gu.getByRole('button', { name: '展开更多', exact: true }).tap()
  await gu.getByText('我也赞成😀').click({ button: 'right' })
  await gu.getByRole('button', { name: '删除', exact: true }).tap()
  await gu.getByRole('button', { name: '确定删除' }).tap()
  await expect(gu.getByText('我也赞成😀')).toBeHidden()
  await expect(gu.getByText('补充10')).toBeAttached()
})

test('a late answer to one reply leaves alone what is being written to somebody else', async ({ backend: { demo }, openAs }) => {
  const lin = await openAs('林嘉树', path, { spaceId: demo.spaces.storage.space.id, isAdmin: 0 })
  const replyTo = (opinion: string) => lin.getByRole('article').filter({ hasText: opinion }).getByRole('button', { name: '回复' }).first().tap()
  let answer!: () => void
  const isDue = new Promise<void>((resolve) => { answer = resolve })
  await lin.route(`**${postReply.address}*`, async (route) => {
    await isDue
    await route.continue()
  })

  await replyTo('20 万元')
  await lin.getByPlaceholder('回复 周雅宁').fill('我也赞成')
  await lin.getByRole('button', { name: '发送' }).tap()
  await lin.goBack()
  await replyTo('周报格式统一')
  await lin.getByPlaceholder(/^回复/).fill('每周五发')
  answer()
  await expect(lin.getByText('我也赞成')).toBeVisible()
  await expect(lin.getByPlaceholder(/^回复/)).toHaveValue('每周五发')
})

test('a governor votes on a role from his to-do', async ({ backend, openAs }) => {
  const gu = await openAs('顾明远', 'pages/backlog/backlog', { spaceId: backend.demo.settings.harbour.space.id })
  await gu.getByRole('article').filter({ hasText: '任命治理人投票' }).getByRole('button', { name: '前往投票' }).tap()
  await gu.getByRole('button', { name: '反对' }).tap()
  await gu.getByPlaceholder('不超过20字').fill('再观察一个月')
  await gu.getByRole('button', { name: '确认投票' }).tap()
  await expect(gu.getByRole('listitem').filter({ hasText: '顾明远' })).toContainText('再观察一个月')
  await expect(gu.getByRole('button', { name: '同意' })).toBeHidden()
})

test('a vote that the others have decided meanwhile shows its outcome after the refused choice', async ({ backend, openAs }) => {
  const { api, demo } = backend
  const vote = api.world.table('votes').find(({ title }) => title.includes('任命林嘉树'))!
  const gu = await openAs('顾明远', 'pages/spaceGovernanceVote/spaceGovernanceVote', { voteId: vote.id, id: vote.matterId })
  await gu.getByRole('button', { name: '反对' }).tap()
  recordChoice(api, vote, demo.users.zhou.id, VoteChoice.AGREE)
  await gu.getByRole('button', { name: '确认投票' }).tap()
  await expect(gu.getByRole('heading', { name: '提议通过' })).toBeVisible()
  await expect(gu.getByRole('button', { name: '确认投票' })).toBeHidden()
})
