import type { Page } from '@playwright/test'
import { befriend } from '../../backend/contacts/friends'
import { getFriendRequests, RequestStatus } from '../../src/api/friend'
import { photographCode, scanCode } from '../actions'
import { expect, test } from '../world'

/** Only visible text counts, since covered pages stay in the document. */
const see = (phone: Page, text: string | RegExp) => expect(phone.getByText(text).filter({ visible: true }).last()).toBeVisible()
const tap = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true }).filter({ visible: true }).last().tap()

async function findByPhone(phone: Page, phoneNo: string) {
  await phone.getByPlaceholder('请输入手机号').fill(phoneNo)
  await tap(phone, '搜索')
}

test('two people become friends, talk and part', async ({ openAs }) => {
  const lin = await openAs('林嘉树', 'pages/address-book/friend-add')
  const zhao = await openAs('赵一航', 'pages/address-book/address-book')

  await findByPhone(lin, '13800000006')
  await tap(lin, '申请成为好友')
  await lin.getByLabel('请输入给对方的留言').fill('<b>并网验收组的小林</b>')
  await tap(lin, '提交')
  await see(lin, '等待对方验证')

  await zhao.getByRole('button', { name: '新的好友 1' }).tap()
  await see(zhao, '留言：<b>并网验收组的小林</b>')
  await tap(zhao, '添加')
  await see(zhao, '林嘉树 已成为您的好友')
  await see(zhao, '已添加')

  await tap(lin, '开始私聊')
  await lin.getByLabel('发送消息').fill('赵工好')
  await tap(lin, '发送')
  await tap(lin, '返回')
  await tap(lin, '设置备注')
  await lin.getByLabel('请输入备注名').fill('老赵')
  await tap(lin, '提交')
  await see(lin, '修改成功')
  await findByPhone(lin, '13800000006')
  await see(lin, '老赵')

  await tap(zhao, '返回')
  await tap(zhao, '我的好友')
  await zhao.getByText('林嘉树', { exact: true }).filter({ visible: true }).tap()
  await tap(zhao, '开始私聊')
  await see(zhao, '赵工好')
  await tap(zhao, '返回')
  await tap(zhao, '删除好友')
  await zhao.getByRole('dialog').getByRole('button', { name: '删除好友' }).tap()
  await see(zhao, '与 \'林嘉树\'的好友关系已解除')
  await see(zhao, '申请成为好友')
  // The other phone gets the request without a reload.
  await see(lin, '申请成为好友')
})

test('a blocked person can\'t ask again until that is taken back', async ({ openAs }) => {
  const gu = await openAs('顾明远', 'pages/address-book/friend-apply')
  const chen = await openAs('陈思雨', 'pages/address-book/friend-add')
  await see(chen, '对方无操作')

  await tap(gu, '拉黑')
  await tap(gu, '拉黑好友')
  await see(gu, '已拉黑')
  await tap(gu, '取消拉黑')
  await tap(gu, '拒绝')
  await see(gu, '您拒绝了 陈思雨 的好友请求')

  await tap(chen, '再次添加')
  await tap(chen, '提交')
  await see(chen, '对方开启了好友验证')
  // This phone updates without a reload.
  await expect(gu.getByRole('button', { name: '添加', exact: true })).toBeVisible()
})

test('whoever answers a friend request far down the list stays there', async ({ openAs, backend: { api, demo } }) => {
  const { gu, zhou: { id: _, ...zhou } } = demo.users
  for (let i = 0; i < 40; i++) {
    const { id } = api.world.table('users').add({ ...zhou, nickName: `申请人${i}`, phoneNo: `${13900000000 + i}` })
    api.world.table('friendRequests').add({ sendId: id, recvId: gu.id, remark: '', time: i, status: RequestStatus.PENDING })
  }
  const phone = await openAs('顾明远', 'pages/address-book/friend-apply')
  const last = phone.getByRole('article').filter({ hasText: '申请人0' })
  await phone.mouse.move(200, 400)
  await expect(async () => {
    await phone.mouse.wheel(0, 3000)
    await expect(last).toBeInViewport({ timeout: 200 })
  }).toPass()

  // Only the first page of the list is answered.
  await phone.route(`**${getFriendRequests.address}`, route => route.request().postDataJSON().current === 1 && route.continue())
  const firstPage = phone.waitForResponse(`**${getFriendRequests.address}`)
  await last.getByRole('button', { name: '拒绝' }).tap()
  await firstPage
  await phone.waitForTimeout(300)
  await expect(last).toBeInViewport()
})

test('a person is found by a number as phones copy it', async ({ openAs }) => {
  const chen = await openAs('陈思雨', 'pages/friend/friend-add')
  await chen.getByRole('searchbox').fill('+86 138 0000 0001 ')
  await chen.keyboard.press('Enter')
  await see(chen, '手机:13800000001')
})

test('what is no number of somebody else leads to no application', async ({ openAs }) => {
  const phone = await openAs('顾明远', 'pages/address-book/friend-add')
  await findByPhone(phone, '12800000006')
  await see(phone, '手机号格式不正确!')
  await findByPhone(phone, '13900000000')
  await see(phone, '没有搜索到到相关用户')
  await findByPhone(phone, '13800000001')
  await see(phone, '个人资料')
  await see(phone, '顾明远')
  await expect(phone.getByText(/申请成为好友|开始私聊/)).toHaveCount(0)
})

test('the scanned card of a person leads to their profile', async ({ openAs }) => {
  const lin = await openAs('林嘉树', 'pages/did-business-card/did-business-card')
  const zhao = await openAs('赵一航', 'pages/no-internet/no-internet')
  await zhao.getByText('重新扫描').tap()
  await scanCode(zhao, await photographCode(lin))
  await see(zhao, '林嘉树')
  await see(zhao, '申请成为好友')
})

test('of a thousand friends only those near the screen are drawn, and each is found by its letter', async ({ openAs, backend: { api, demo } }) => {
  const { gu, zhou: { id: _, ...zhou } } = demo.users
  const surnames = '安陈方郭江李马潘孙王'
  for (let i = 0; i < 1000; i++) {
    const { id } = api.world.table('users').add({ ...zhou, nickName: `${surnames[i % 10]}友${i}`, phoneNo: `${13900000000 + i}` })
    befriend(api, gu.id, id)
  }
  const phone = await openAs('顾明远', 'pages/address-book/friend-list')
  await see(phone, '安友0')
  expect(await phone.getByText(/友\d/).count()).toBeLessThan(100)

  await phone.locator('.van-index-bar__index', { hasText: 'S' }).tap()
  await expect(phone.getByRole('heading', { name: 'S' })).toBeInViewport()
  await expect(phone.getByText('孙友8', { exact: true })).toBeInViewport()
})
