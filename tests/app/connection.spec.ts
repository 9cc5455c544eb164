import { signIn } from '../../backend/demo/users'
import { expect, restart, test } from '../world'

test('a phone stays signed in when it is reloaded in the middle of its start, until a third device signs in', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远')
  const home = phone.getByRole('button', { name: '智能制造' })
  await expect(home).toBeVisible()

  await phone.route('**/getUserInfo', () => {})
  const asked = phone.waitForRequest('**/getUserInfo')
  await phone.reload()
  await asked
  await phone.unroute('**/getUserInfo')
  await restart(phone)
  await expect(home).toBeVisible()

  for (let i = 0; i < 2; i++) await signIn(backend, '顾明远')
  await expect(phone.getByText('您已在其他地方登录，将被强制下线')).toBeVisible()
  await expect(phone.getByText('验证码快捷登录')).toBeVisible()
  await expect.poll(() => backend.api.hub.isOnline(1)).toBe(false)
  expect(await phone.evaluate(() => localStorage.getItem('loginInfo'))).toBeNull()
})

test('a banned account is told so at the start', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await expect(phone.getByRole('button', { name: '个人信息' })).toBeVisible()
  await phone.route('**/getUserInfo', route => route.fulfill({ json: { code: 1000, message: '', data: { id: 1, isBanned: true } } }))
  await phone.reload()
  await expect(phone.getByText('账户已注销或被封禁')).toBeVisible()
  await expect(phone.getByText('验证码快捷登录')).toBeVisible()
})

test('a tapped notification closes the picture that would hide its page', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远', 'pages/circle/circle-home/index', { id: backend.demo.circles.builders.id })
  await phone.getByRole('button', { name: '查看图片' }).first().click()
  const viewer = phone.locator('.van-image-preview')
  await expect(viewer).toBeVisible()
  await phone.evaluate(() => dispatchEvent(new CustomEvent('notificationclick', { detail: { payload: { type: 53 } } })))
  await expect(phone.getByText('邀请消息')).toBeVisible()
  await expect(viewer).toBeHidden()
})

test('a tapped notification closes the scanner too', async ({ openAs }) => {
  const phone = await openAs('顾明远')
  await phone.getByRole('button', { name: '扫一扫', exact: true }).click()
  await phone.getByRole('button', { name: '继续', exact: true }).click()
  const album = phone.getByRole('button', { name: '从相册选择' })
  await expect(album).toBeVisible()
  await phone.evaluate(() => dispatchEvent(new CustomEvent('notificationclick', { detail: { payload: { type: 53 } } })))
  await expect(phone.getByText('邀请消息')).toBeVisible()
  await expect(album).toBeHidden()
})
