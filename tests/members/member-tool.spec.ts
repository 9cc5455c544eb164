import type { Page } from '@playwright/test'
import { button, cardOf, placeOf } from '../finding'
import { expect, restart, test } from '../world'

const openMembers = (phone: Page) => phone.getByRole('button', { name: /^成员管理/ }).click()
const openSettings = (phone: Page, name: string) => cardOf(phone, name).getByRole('button', { name: '成员设置' }).click()

test('a governor appoints a member, who gets the tools, and then removes him', async ({ openAs, backend }) => {
  const tools = placeOf(backend.demo.spaces.alliance)
  const member = await openAs('王启明', 'pages/tool-list/tool-list', tools)
  await expect(member.getByText('暂无可用工具')).toBeVisible()

  const governor = await openAs('顾明远', 'pages/tool-list/tool-list', tools)
  await openMembers(governor)
  await expect(governor.getByText('（1名治理人）')).toBeVisible()
  await openSettings(governor, '王启明')
  await button(governor, '设置为治理人').click()
  await button(governor, '确认设置').click()
  await expect(governor.getByText('设置治理人成功')).toBeVisible()
  await expect(governor.getByText('（2名治理人）')).toBeVisible()
  await restart(member)
  await expect(member.getByText('圈子创建')).toBeVisible()

  // While it isn't known whether he signs for the organisation, he isn't offered for removal.
  await openSettings(governor, '王启明')
  await governor.route('**/contract/agentInfo', async (route) => {
    // Its question would take the place of the removal's, or the other way round.
    await expect(button(governor, '免去治理人身份')).toBeDisabled()
    await route.fulfill({ json: { code: 5000, message: '服务繁忙' } })
  }, { times: 1 })
  await button(governor, '移除成员').click()
  await expect(governor.getByText('服务繁忙')).toBeVisible()
  await expect(button(governor, '确认删除')).toBeHidden()
  await button(governor, '移除成员').click()
  await button(governor, '确认删除').click()
  await expect(governor.getByText('（1名治理人）')).toBeVisible()

  await button(governor, '成员变动记录').click()
  await expect(governor.getByRole('article').first()).toContainText(/王启明.*移除成员.*发起人：.*顾明远/)
  await button(governor, '筛选').click()
  await governor.getByRole('menuitem', { name: '变动' }).click()
  await expect(governor.getByRole('article').first()).toContainText(/王启明.*设为治理人/)
})

test('a dismissal is voted on by the other governors', async ({ openAs, backend }) => {
  const starter = await openAs('顾明远', 'pages/tool-list/tool-list', placeOf(backend.demo.settings.harbour))
  await openMembers(starter)
  await openSettings(starter, '王启明')
  await button(starter, '免去治理人身份').click()
  await button(starter, '确认并发起投票').click()
  await expect(starter.getByText('已投:1 / 3')).toBeVisible()
  await expect(button(starter, '移除成员')).toBeHidden()
  await button(starter, '返回').click()
  await expect(cardOf(starter, '王启明')).toContainText('治理人免职投票中...')

  const voter = await openAs('周雅宁', 'pages/system-message/system-message')
  await voter.getByRole('button', { name: /待办投票/ }).click()
  await cardOf(voter, '免除王启明').getByRole('button', { name: '同意' }).click()
  await expect(voter.getByText('操作成功')).toBeVisible()
  await restart(starter)
  await expect(starter.getByText('（2名治理人）')).toBeVisible()
})

test('an external member becomes internal, and a failed invitation to his position starts no second contract', async ({ openAs, backend }) => {
  const governor = await openAs('顾明远', 'pages/tool-list/tool-list', placeOf(backend.demo.spaces.qiming))
  await openMembers(governor)
  await openSettings(governor, '陈思雨')
  await button(governor, '设为内部成员').click()
  await button(governor, '确认').click()
  await expect(governor.getByRole('heading', { name: '空间成员' })).toBeVisible()
  await expect(cardOf(governor, '陈思雨')).not.toContainText('外部')

  const contracts = backend.api.world.table('contracts')
  const before = contracts.all().length
  await openSettings(governor, '陈思雨')
  await governor.route('**/contract-member-invite/invite?*', route => route.fulfill({ json: { code: 5000, message: '服务繁忙' } }), { times: 1 })
  await button(governor, '发起岗位签约').click()
  await button(governor, '确认创建').click()
  await expect(governor.getByText('服务繁忙')).toBeVisible()
  await button(governor, '发起岗位签约').click()
  await button(governor, '确认创建').click()
  await expect(governor).toHaveURL(/chat-box/)
  expect(contracts.all()).toHaveLength(before + 1)

  const member = await openAs('陈思雨', 'pages/system-message/system-message')
  await expect(member.getByRole('button', { name: /^\d+ 邀请消息/ })).toBeVisible()
})

test('only a work unit that the user governs is chosen, and its members are listed', async ({ openAs, backend }) => {
  const { storage } = backend.demo.spaces
  const phone = await openAs('周雅宁', 'pages/tool-list/tool-list', placeOf(storage))
  await phone.getByRole('button', { name: '切换' }).click()
  await phone.getByRole('radio', { name: storage.node.name }).click()
  await expect(phone.getByText('该操作仅向工作单元内的治理人开放')).toBeVisible()
  await phone.getByRole('radio', { name: '并网验收组' }).click()
  await openMembers(phone)
  await expect(phone.getByRole('heading', { level: 1 })).toHaveText('并网验收组')
  await expect(cardOf(phone, '周雅宁')).toContainText('治理人')
})
