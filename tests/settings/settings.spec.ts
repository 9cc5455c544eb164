/*
 * Plays whole journeys through the rules, settings and equity of a space, on phones that share one
 * backend with the test. The taps go through the pages, while the outcome is often checked on the
 * demo records themselves, which the backend changes in place. Votes are followed from the
 * proposal to the end, either by enough ballots or by the deadline, and failures such as an empty
 * change or a refused save are provoked on the way.
 */
import { playStandIn } from '../../backend/testing'
import { chooseFiles } from '../actions'
import { placeOf, tapLast } from '../finding'
import { expect, test } from '../world'

test('a change is proposed from a template, announced, voted through from card and notice, and recorded', async ({ openAs, backend }) => {
  const { solar } = backend.demo.settings
  const gu = await openAs('顾明远', 'pages/space-details/space-rule', placeOf(solar))
  await tapLast(gu, '规则设置')
  // Submitting before anything was edited must give a message and start no vote.
  await tapLast(gu, '提交')
  await expect(gu.getByText('您未修改空间设置项')).toBeVisible()
  await tapLast(gu, '编辑')
  await tapLast(gu, '模板')
  await gu.getByRole('radio', { name: '联合研发项目章程' }).click()
  await tapLast(gu, '使用模板')
  // The template's text has to be in the editor before it is confirmed, since the later check on
  // the stored regulation looks for the same word.
  await expect(gu.getByRole('textbox', { name: '章程内容' })).toHaveValue(/知识产权/)
  await tapLast(gu, '确定')
  await tapLast(gu, '提交')
  await tapLast(gu, '确认并发起投票')
  await tapLast(gu, /转发至沟通频道/)
  await gu.getByText('共有1项数字空间设置被修改').click()
  // The proposer never tapped the button to agree, yet his vote already stands: proposing counts
  // as the first ballot in favour.
  await expect(gu.getByText('已同意，请等待投票结束')).toBeVisible()

  const lin = await openAs('林嘉树', 'pages/chat/chat')
  await lin.getByText(`${solar.space.name}全员`).click()
  await lin.getByText('共有1项数字空间设置被修改').click()
  // The vote runs for 72 hours, so shortly after the start the timer reads, say, 71:59:40. The
  // pattern allows about ten minutes for the steps before it.
  await expect(lin.getByRole('timer')).toHaveText(/^71:5\d:\d\d$/)
  await tapLast(lin, '同意')
  await lin.getByPlaceholder('不超过20字').fill('写得清楚')
  await tapLast(lin, '确认投票')
  await expect(lin.getByText('已同意，请等待投票结束')).toBeVisible()

  const wang = await openAs('王启明', 'pages/system-message/system-message')
  await tapLast(wang, /待办投票/)
  await wang.getByRole('article').filter({ hasText: solar.space.name }).getByRole('button', { name: '前往投票' }).click()
  await tapLast(wang, '同意')
  await tapLast(wang, '确认投票')
  // This is the third ballot in favour among four voters, counting the proposer's own, and it ends
  // the vote without the fourth.
  await expect(wang.getByText('修改协议，已通过')).toBeVisible()
  // Reads the backend's record, which shows that the new charter was applied and not merely
  // announced as passed.
  expect(solar.space.regulation).toContain('知识产权')

  // The proposer's open page learns of the end by itself.
  await expect(gu.getByText('投票已结束')).toBeVisible()
  await tapLast(gu, '变更记录')
  await tapLast(gu, /修改决议，已通过/)
  // Three ballots were cast, by the proposer and the two members above, out of four voters.
  await expect(gu.getByText('投票人数：3/4')).toBeVisible()
  await expect(gu.getByText('写得清楚')).toBeVisible()
})

test('a governor who decides alone names approvers at once, and a failed save keeps his choice', async ({ openAs, backend }) => {
  const { spaces: { alliance }, users } = backend.demo
  const phone = await openAs('顾明远', 'pages/space-details/space-rule', placeOf(alliance))
  await tapLast(phone, '规则设置')
  await tapLast(phone, /^任意治理人同意/)
  await tapLast(phone, '选择审批人员')
  await phone.getByRole('dialog').getByText('王启明').click()
  await tapLast(phone, '确定')
  await expect(phone.getByText('已选1人')).toBeVisible()
  // The dialog for the rule is still open under its title after the approvers were picked, so its
  // own button is found through that title.
  await phone.getByRole('dialog').filter({ hasText: '空间成员准入规则设置' }).getByRole('button', { name: '确定' }).click()

  // Refuses one save and lets the next through. The second tap on submit follows without choosing
  // again, so the approver can reach the backend only if the page kept him.
  await phone.route('**/digital-space/modify?*', route => route.fulfill({ json: { code: 5000, message: '服务繁忙', data: null } }), { times: 1 })
  await tapLast(phone, '提交')
  await expect(phone.getByText('服务繁忙')).toBeVisible()
  await tapLast(phone, '提交')
  await expect(phone.getByText('设置项修改已生效')).toBeVisible()
  expect(alliance.space.approverIds).toEqual([users.wang.id])
})

test('a count-down that has run out asks until the back end has decided', async ({ openAs, backend }) => {
  const { harbour, pending } = backend.demo.settings
  const phone = await openAs('顾明远', 'pages/space-details/space-rule', placeOf(harbour))
  await tapLast(phone, '规则设置')
  await expect(phone.getByRole('timer')).toBeVisible()
  // Moves the clock of the page one second past the deadline. The backend hasn't closed the vote,
  // so the page must show zeros and keep asking.
  await phone.clock.setSystemTime(pending.vote.expireTime + 1000)
  await expect(phone.getByRole('timer')).toHaveText('00:00:00')
  // Waits for an answer that arrives after the count-down ran out, which proves that the page goes
  // on asking while the vote is still undecided.
  await phone.waitForResponse('**/vote/get/*')

  // Off the list of voters he gets no notice of the end, so only the page's own asking can reveal it.
  pending.vote.ballots = pending.vote.ballots.filter(({ userId }) => userId !== backend.demo.users.gu.id)
  // Makes the vote fall due in the backend. Nobody touches the phone after this, so the result
  // must come from the page's next question.
  playStandIn(backend, '到期事项', `修改「${harbour.space.name}」`, '立即到期')
  await expect(phone.getByText('修改协议，未通过')).toBeVisible()
  await expect(phone.getByRole('button', { name: '同意' })).toBeHidden()
})

test('a governor adds an equity item and deletes it, but not one with shares', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远', 'pages/space-details/space-rule', placeOf(backend.demo.spaces.storage))
  // The item shown first has holders, so its deletion is refused at once. The new item below has
  // none and gets as far as the confirmation.
  await tapLast(phone, '删除权益')
  await expect(phone.getByText('无法删除：已添加权益方')).toBeVisible()
  await tapLast(phone, '添加权益')
  await phone.getByLabel('权益名称').fill('数据收益')
  await tapLast(phone, '确定')
  // Deleting acts on the selected tab, so the new item is selected first.
  await phone.getByRole('tab', { name: '数据收益' }).click()
  await expect(phone.getByText('暂未添加任何权益方')).toBeVisible()
  await tapLast(phone, '删除权益')
  await tapLast(phone, '确定删除')
  await expect(phone.getByRole('tab', { name: '数据收益' })).toBeHidden()
})

test('a governor gives his space a new name and cover', async ({ openAs, backend }) => {
  const { space } = backend.demo.spaces.storage
  const phone = await openAs('顾明远', 'pages/space-set/space-basic-set', { spaceId: space.id })
  await phone.getByLabel('空间名称').fill('')
  // The hint must appear as soon as the name is empty, before any attempt to submit.
  await expect(phone.getByText('请完善您的空间名称')).toBeVisible()
  await phone.getByLabel('空间名称').fill('临港二期')
  await tapLast(phone, '更换')
  await chooseFiles(phone.getByRole('button', { name: '相册' }))
  await tapLast(phone, '提交')
  await expect(phone.getByText('设置成功')).toBeVisible()
  expect(space).toMatchObject({ name: '临港二期', picture: expect.stringContaining('/files/') })
})
