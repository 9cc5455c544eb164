import type { Page } from '@playwright/test'
import { postMessage } from '../../backend/chats/groups'
import { getFriends } from '../../src/api/friend'
import { getGroups } from '../../src/api/group'
import { pullPrivateMessages } from '../../src/api/message'
import { getSystemConfig } from '../../src/api/system'
import { getUserInfo } from '../../src/api/user'
import { CALL_PREFIX } from '../../src/common/call'
import { signInByPassword } from '../actions'
import { expect, newPhone, restart, test } from '../world'

const chatOf = (phone: Page, name: string) => phone.locator('.page:visible').getByRole('heading', { name })
/** The phone finds the network again, which spares the test the wait for the next try. */
const returnNetwork = (phone: Page) => phone.evaluate(() => void dispatchEvent(new Event('online')))

test('whichever answer of the start is lost, the user stays signed in, sees his chats and is connected in the end', async ({ openAs, backend: { api, demo } }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  const starts = ['/user/refreshToken', ...[getUserInfo, getFriends, getGroups, getSystemConfig, pullPrivateMessages].map(({ address }) => address)]
  for (const address of starts) {
    const lost = phone.waitForEvent('requestfailed', request => request.url().includes(address))
    await phone.route(url => url.pathname.endsWith(address), route => route.abort(), { times: 1 })
    await phone.reload()
    await lost
    await expect(chatOf(phone, '储能项目周会')).toBeVisible()
    await returnNetwork(phone)
    postMessage(api, { sendId: demo.users.zhou.id, recvId: demo.users.gu.id, content: `${address}丢失后` })
    await expect(phone.getByText(`${address}丢失后`)).toBeVisible()
  }
})

test('without a network the chats of the last run can be read and written in, and all is sent when it returns', async ({ openAs, backend: { api, demo } }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  postMessage(api, { sendId: demo.users.zhou.id, recvId: demo.users.gu.id, content: '明天三点见' })
  await expect(phone.getByText('明天三点见')).toBeVisible()
  await phone.waitForTimeout(500)
  await phone.route(`**${CALL_PREFIX}/**`, route => route.abort())
  await phone.reload()
  await chatOf(phone, '周雅宁').click()
  await expect(phone.locator('article', { hasText: '明天三点见' }).last()).toBeVisible()
  await phone.getByLabel('发送消息').fill('我准时到')
  await phone.getByRole('button', { name: '发送', exact: true }).click()
  const again = phone.getByLabel('重新发送')
  await again.waitFor()

  await phone.unroute(`**${CALL_PREFIX}/**`)
  await returnNetwork(phone)
  postMessage(api, { sendId: demo.users.zhou.id, recvId: demo.users.gu.id, content: '带上合同' })
  await expect(phone.getByText('带上合同')).toBeVisible()
  await again.click()
  await expect(phone.locator('article', { hasText: '我准时到' }).last()).toContainText('未读')
})

test('a socket that has died without a word is opened again, and at once after a sleep', async ({ openAs, backend: { api, demo } }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  const hear = (content: string) => postMessage(api, { sendId: demo.users.zhou.id, recvId: demo.users.gu.id, content })
  let [opened, dead] = [0, 0]
  await phone.routeWebSocket('**/zanth-socket', (socket) => {
    const server = socket.connectToServer()
    const own = ++opened
    socket.onMessage((text) => { if (own > dead) server.send(text) })
    server.onMessage((text) => { if (own > dead) socket.send(text) })
  })
  await restart(phone)
  dead = opened
  hear('听得见吗')
  await returnNetwork(phone)
  await expect(phone.getByText('听得见吗')).toBeVisible({ timeout: 30_000 })

  dead = opened
  hear('睡醒了吗')
  await phone.clock.setSystemTime(Date.now() + 3600_000)
  await returnNetwork(phone)
  await expect(phone.getByText('睡醒了吗')).toBeVisible({ timeout: 5000 })
})

test('a phone that has cut the connection to its storage still opens and keeps its chats', async ({ openAs, backend: { api, demo } }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  await phone.addInitScript(() => {
    const databases: IDBDatabase[] = []
    const open = indexedDB.open.bind(indexedDB)
    indexedDB.open = (...args) => {
      const request = open(...args)
      request.addEventListener('success', () => databases.push(request.result))
      return request
    }
    addEventListener('cut', () => databases.forEach(database => database.close()))
  })
  await restart(phone)
  const cut = () => phone.evaluate(() => void dispatchEvent(new Event('cut')))
  await cut()
  await chatOf(phone, '周雅宁').click()
  await expect(phone.locator('article').first()).toBeVisible()
  await cut()
  postMessage(api, { sendId: demo.users.zhou.id, recvId: demo.users.gu.id, content: '还在吗' })
  // The list of chats below shows it too.
  const message = phone.locator('article', { hasText: '还在吗' }).filter({ visible: true })
  await expect(message).toBeVisible()
  await phone.waitForTimeout(500)
  await phone.route(`**${CALL_PREFIX}/**`, route => route.abort())
  await phone.reload()
  await expect(message).toBeVisible()
})

test('a login that is over says so, and the link that was tapped with it opens after the sign-in', async ({ browser, backend }) => {
  const phone = await newPhone(browser, backend.url, { accessToken: 'old', refreshToken: 'old', id: 1, inviteCodeEnabled: true, hasBindInviteCode: true })
  const link = `woyuan://pages/circle/circle-home/index?id=${backend.demo.circles.builders.id}&timestamp=1`
  await phone.goto(`/?launch=${encodeURIComponent(link)}`)
  await expect(phone.getByText('登录已失效，请重新登录')).toBeVisible()
  await signInByPassword(phone, '13800000001')
  await expect(phone).toHaveURL(/circle-home/)
  await phone.context().close()
})
