import type { Page } from '@playwright/test'
import { postMessage } from '../../backend/chats/messages'
import { openTalk } from '../../backend/chats/talks'
import { askForFriendship } from '../../backend/contacts/requests'
import { TalkType } from '../../src/api/talk'
import type { PagePath } from '../../src/pages'
import { expect, test } from '../world'

const button = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true })
const badgeOf = (phone: Page, name: string) => phone.locator('.van-badge__wrapper', { has: button(phone, name) }).locator('.van-badge')

test('every entry opens its page, and the way back leads to the tab that was left', async ({ openAs }) => {
  const entries: [tab: string, taps: string[], path: PagePath][] = [
    ['首页', ['智能制造', '知道了'], 'pages/leilan/index'],
    ['首页', ['沃垣百科'], 'pages/home/encyclopedia'],
    ['首页', ['产业消息'], 'pages/leilan/message-biz/kz-message'],
    ['数字空间', ['待办'], 'pages/backlog/backlog'],
    ['数字空间', ['系统消息'], 'pages/system-message/system-message'],
    ['数字空间', ['临港储能电站二期建设'], 'pages/space-details/space-details'],
    ['首页', ['消息'], 'pages/chat/chat'],
    ['首页', ['个人信息', '修改资料'], 'pages/personal-center/personal-data'],
    ['首页', ['个人信息', '已实名认证'], 'pages/personal-center/real-name-authentication'],
    ['首页', ['个人信息', 'DID名片'], 'pages/did-business-card/did-person-card'],
    ['首页', ['个人信息', '设置'], 'pages/personal-center/personal-center'],
    ['首页', ['个人信息', '数字凭证', '忘记安全码'], 'pages/personal-center/set-security-password'],
  ]
  const phone = await openAs('顾明远')
  for (const [tab, taps, path] of entries) {
    for (const name of [tab, ...taps]) await button(phone, name).tap()
    await expect(phone).toHaveURL(({ hash }) => hash.split('?')[0] === `#/${path}`)
    await phone.goBack()
    await expect(phone.locator('.page')).toHaveCount(1)
    await expect(button(phone, tab === '首页' ? '扫一扫' : '待办')).toBeVisible()
  }
})

for (const [name, heading] of [['周雅宁', '数字空间'], ['赵一航', '创建您的数字空间']] as const) {
  test(`the bell beside "${heading}" lights up when a notice arrives`, async ({ backend: { api, demo }, openAs }) => {
    for (const notice of api.world.table('notices').all()) notice.isRead = true
    const user = api.world.table('users').find(({ nickName }) => nickName === name)!
    const phone = await openAs(name)
    await button(phone, '数字空间').tap()
    await expect(phone.getByRole('heading', { name: heading, exact: true })).toBeVisible()
    await expect(badgeOf(phone, '系统消息')).toBeHidden()

    askForFriendship(api, demo.users.chen, user.id, '')
    await expect(badgeOf(phone, '系统消息')).toBeVisible()
  })
}

test('the badge of the industry messages counts every message of a burst, also in a new talk', async ({ backend: { api, demo }, openAs }) => {
  const { gu, zhao } = demo.users
  const phone = await openAs('赵一航')
  const { groupId } = openTalk(api, zhao.id, { bizType: TalkType.CONSULTING, bizId: demo.industry.lead.id, recvId: gu.id })
  for (const count of [1, 2, 3]) {
    postMessage(api, { sendId: gu.id, groupId, content: '请看资料' })
    await expect(badgeOf(phone, '产业消息')).toHaveText(`${count}`)
  }
})

test('the security password opens the credentials', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await phone.getByRole('button', { name: '个人信息' }).click()
  const enter = async (password: string) => {
    await phone.getByRole('button', { name: '数字凭证' }).click()
    await phone.getByLabel('请输入安全密码').fill(password)
    await phone.getByRole('button', { name: '安全进入' }).click()
  }
  await enter('abc12')
  await expect(phone.getByText('请输入数字字母或组合方式安全密码')).toBeVisible()
  await enter('wrong123')
  await expect(phone.getByText('安全密码错误，请重新输入')).toBeVisible()
  await enter('woyuan123')
  await expect(phone).toHaveURL(/credential\/credential\?type=1$/)
})

test('someone without a space is invited to create one', async ({ openAs }) => {
  const phone = await openAs('赵一航')
  await phone.getByRole('button', { name: '数字空间', exact: true }).click()
  await expect(phone.getByText('创建您的数字空间')).toBeVisible()
  await expect(phone.getByText('创建项目数字空间')).toBeVisible()
})

test('an update is offered once, a forced one until it is done', async ({ openAs }) => {
  const phone = await openAs('周雅宁', 'pages/home/encyclopedia')
  const returnHome = async (type: number) => {
    await phone.route('**/lastVersion', route => route.fulfill({
      json: { code: 1000, message: '', data: { isUpdate: true, type, url: 'https://example.com/app', description: `说明${type}` } },
    }))
    const answer = phone.waitForResponse('**/lastVersion')
    await phone.getByRole('button', { name: '返回' }).click()
    await answer
  }
  const leaveHome = () => phone.getByRole('button', { name: '沃垣百科' }).click()

  await returnHome(0)
  await phone.getByRole('button', { name: '取消操作' }).click()
  await leaveHome()
  await returnHome(0)
  await leaveHome()
  await returnHome(1)
  await expect(phone.getByText('说明1')).toBeVisible()
  await expect(phone.getByRole('button', { name: '取消操作' })).toBeHidden()
})
