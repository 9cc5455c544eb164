/*
 * Plays notices through from arrival to result, with several signed-in phones on one back end
 * where more than one person is involved. What one person does is expected to show up on the other
 * phones without a reload, and roles are checked in the back end besides the screen. The steps
 * within a test depend on each other: phones are opened before the event that they should notice,
 * and unread counts are taken before a category is opened, since opening it clears them.
 */
import type { Page } from '@playwright/test'
import { applyToJoin } from '../../backend/spaces/joining'
import { join } from '../../backend/spaces/memberships'
import { Spaces } from '../../backend/spaces/spaces'
import { cardOf } from '../finding'
import { expect, test } from '../world'

/**
 * A string name matches any part of the label, so the button is found with or without an unread
 * count in front.
 */
const openCategory = (phone: Page, name: string) => phone.getByRole('button', { name }).click()
const titleOf = (phone: Page, name: string) => phone.getByRole('heading', { level: 1, name })

test('an application reaches every governor, the first answer counts, and the applicant is in', async ({ openAs, backend }) => {
  const spaces = new Spaces(backend.api)
  const project = spaces.nodes.find(({ name }) => name === '临港储能电站二期建设')!
  // These ids must belong to the people whose phones are opened by name below.
  const [gu, zhou, chen] = [1, 2, 5]
  // A second governor is needed for two people to answer the same application.
  join(backend.api, { userId: zhou, nodeId: project.id, role: 'MANAGER' })

  const governor = await openAs('顾明远', 'pages/system-message/system-message')
  const colleague = await openAs('周雅宁', 'pages/system-message/system-message')
  const applicant = await openAs('陈思雨', 'pages/system-message/system-message')
  await expect(governor.getByRole('button', { name: /^1 待办审批/ })).toBeVisible()
  await openCategory(colleague, '待办审批')
  // A new governor is asked about the applications that were already waiting.
  await expect(cardOf(colleague, '赵一航申请加入')).toBeVisible()
  applyToJoin(backend.api, chen, project.id)
  // One application was waiting and one has just come, so 1 becomes 2 while this phone still shows
  // the categories.
  await expect(governor.getByRole('button', { name: /^2 待办审批/ })).toBeVisible()

  // The new notice appears in the open list without a reload.
  await expect(cardOf(colleague, '陈思雨申请加入').getByRole('button', { name: '同意' })).toBeVisible()
  await openCategory(governor, '待办审批')
  // Two applications stand in the list, each with its own 同意, so the button is looked for within
  // one card.
  await cardOf(governor, '陈思雨申请加入').getByRole('button', { name: '同意' }).click()
  await expect(governor.getByText('操作成功')).toBeVisible()
  await expect(cardOf(governor, '陈思雨申请加入').getByText('已同意')).toBeVisible()
  await governor.getByRole('button', { name: '返回' }).click()
  // The label starts with the category again, so the count is gone although the other application
  // has not been answered: it counts unread notices and not open questions.
  await expect(governor.getByRole('button', { name: /^待办审批/ })).toBeVisible()

  // This phone still offers the buttons. The late refusal is turned down, and the card then takes
  // on the first answer.
  await cardOf(colleague, '陈思雨申请加入').getByRole('button', { name: '拒绝' }).click()
  await expect(colleague.getByText('该申请已由其他治理人处理')).toBeVisible()
  await expect(cardOf(colleague, '陈思雨申请加入').getByText('已同意')).toBeVisible()
  // The late refusal must not undo the membership that the first answer gave.
  expect(spaces.roleAt(chen, project.id)).toBe('USER')
  expect(spaces.roleAt(gu, project.id)).toBe('MANAGER')

  await applicant.getByRole('button', { name: /^1 消息通知/ }).click()
  await applicant.getByRole('button', { name: '进入数字空间' }).click()
  await expect(applicant.getByText('空间规则')).toBeVisible()
})

test('an invitation shows the charter, asks for a capacity and leads into the space', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远', 'pages/system-message/system-message')
  await openCategory(phone, '邀请消息')
  const invitation = cardOf(phone, '昆山储能电站运维')
  await invitation.getByRole('button', { name: '同意' }).click()
  await expect(phone.getByText('本空间成员以真实身份参与协作')).toBeVisible()
  await phone.getByRole('button', { name: '同意并加入' }).click()

  // After a refusal the sheet stays open, so that the user need not choose again.
  await phone.route('**/inviteJoinCallback?*', route => route.fulfill({ json: { code: 5000, message: '服务繁忙', data: null } }), { times: 1 })
  await phone.getByText('启明储能', { exact: true }).click()
  // The faked failure serves a single request, so this tap fails and the same tap below reaches
  // the back end with the identity chosen once.
  await phone.getByRole('button', { name: '确定使用该身份' }).click()
  await expect(phone.getByText('服务繁忙')).toBeVisible()
  await phone.getByRole('button', { name: '确定使用该身份' }).click()

  await invitation.getByRole('button', { name: '进入数字空间' }).click()
  await expect(titleOf(phone, '昆山储能电站运维')).toBeVisible()
  const spaces = new Spaces(backend.api)
  expect(spaces.roleAt(1, spaces.nodes.find(({ name }) => name === '昆山储能电站运维')!.id)).toBe('USER')
})

test('a project is handed over to who has applied to lead it', async ({ backend: { api, demo }, openAs }) => {
  // Has to be counted before the category is opened, because the notices in it are read from then
  // on.
  const inCategory = api.world.table('notices').filter(({ userId, category, isRead }) => userId === demo.users.gu.id && category === 'XXTZ' && !isRead).length
  const publisher = await openAs('顾明远', 'pages/chat/chat')
  const leader = await openAs('陈思雨', 'pages/system-message/system-message')
  // The locator is evaluated anew at each use, so it gives the old number here and the new one at
  // the end of the test.
  const unread = publisher.getByRole('article').filter({ hasText: '系统通知' }).locator('.van-badge')
  const before = Number(await unread.textContent())
  await publisher.getByText('系统通知').click()
  await openCategory(publisher, '消息通知')
  // An exact match, since other labels may contain 确认 as a part.
  await publisher.getByRole('button', { name: '确认', exact: true }).click()
  await publisher.getByText('启明储能', { exact: true }).click()
  await publisher.getByRole('button', { name: '确定使用该身份' }).click()
  await expect(publisher.getByText('确认成功！项目已移交')).toBeVisible()
  await publisher.getByRole('button', { name: '查看该项目空间' }).click()
  await expect(titleOf(publisher, '冷链园区储能改造')).toBeVisible()

  await leader.getByRole('button', { name: /^1 消息通知/ }).click()
  await leader.getByRole('button', { name: '立即进入项目空间，开始工作' }).click()
  await expect(titleOf(leader, '冷链园区储能改造')).toBeVisible()

  await publisher.getByRole('button', { name: '关闭' }).click()
  // Going back from a project that was just taken over opens the home page.
  await publisher.getByRole('button', { name: '返回' }).click()
  await publisher.getByRole('button', { name: /^消息/ }).click()
  // The whole category counts as read after one visit: with 7 unread at first and 3 of them in
  // this category, 4 would remain.
  await expect(unread).toHaveText(String(before - inCategory))
})
