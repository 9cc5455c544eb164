import type { Page } from '@playwright/test'
import type { Backend } from '../../backend/server'
import { playStandIn, readCode } from '../../backend/testing'
import { expect, test } from '../world'
import { chooseFile } from './files'

const hub = 'pages/personal-center/personal-center'
const tap = (phone: Page, name: string | RegExp) => phone.getByRole('button', { name }).last().click()
const storedKeys = (phone: Page) => phone.evaluate(() => Object.keys(localStorage))

async function enterSmsCode(phone: Page, backend: Backend, phoneNo: string) {
  await tap(phone, '获取验证码')
  await expect(phone.getByText('已发送至手机号')).toBeVisible()
  await phone.getByLabel('验证码').fill(readCode(backend, phoneNo))
}

test('signing out leaves nothing of the login', async ({ openAs, backend }) => {
  const phone = await openAs('陈思雨', hub)
  await expect(phone.getByText('138****0005')).toBeVisible()
  const privateKeys = ['merchant-first-draft', 'current-pro-unit']
  await phone.evaluate(keys => keys.forEach(key => localStorage.setItem(key, '"990101"')), privateKeys)

  await phone.route('**/loginOut', route => route.fulfill({ json: { code: 1000, data: false } }), { times: 1 })
  await tap(phone, '退出登录')
  await expect(phone.getByText('退出登录失败')).toBeVisible()
  await tap(phone, '退出登录')
  await expect(phone.getByText('验证码快捷登录')).toBeVisible()
  expect((await storedKeys(phone)).filter(key => ['loginInfo', ...privateKeys].includes(key))).toEqual([])
  expect(backend.api.sessions.of(backend.demo.users.chen.id)).toEqual([])
})

test('nickname, region and a cropped avatar are saved and shown', async ({ openAs, backend }) => {
  const phone = await openAs('赵一航', hub)
  await tap(phone, '个人资料')
  await tap(phone, '修改昵称')
  await phone.getByLabel('昵称').fill('小航')
  await tap(phone, '确认')
  await expect(phone.getByRole('button', { name: '修改昵称 小航' })).toBeVisible()

  await tap(phone, '所在地区')
  for (const name of ['江苏省', '苏州市', '吴中区']) await phone.getByText(name).click()
  await tap(phone, '确定')
  await expect(phone.getByRole('button', { name: '所在地区 江苏省苏州市吴中区' })).toBeVisible()

  await tap(phone, '修改头像')
  await tap(phone, '更多')
  await tap(phone, '相册')
  await chooseFile(phone, '继续', { name: 'large.png', mimeType: 'image/png', buffer: Buffer.alloc(5 * 1024 * 1024 + 1) })
  await expect(phone.getByText('文件大小不超过5MB,请重新上传')).toBeVisible()
  await tap(phone, '更多')
  await chooseFile(phone, '相册', '/static/sample/industry-energy.png')
  await tap(phone, '确定')
  const avatar = phone.getByAltText('头像', { exact: true })
  await expect(avatar).toHaveJSProperty('naturalWidth', 341)
  await expect(avatar).toHaveJSProperty('naturalHeight', 341)
  await expect(avatar).toHaveAttribute('src', backend.demo.users.zhao.picture)
})

test('a first security password is set by SMS code, and the row then offers to change it', async ({ openAs, backend }) => {
  delete backend.demo.users.zhao.securityPassword
  const phone = await openAs('赵一航', hub)
  await expect(phone.getByText('138****0006')).toBeVisible()
  await tap(phone, '安全密码')
  await phone.getByLabel('验证码').fill('000000')
  await tap(phone, '下一步')
  await expect(phone.getByText('验证码错误')).toBeVisible()
  await enterSmsCode(phone, backend, '13800000006')
  await tap(phone, '下一步')

  await phone.getByPlaceholder('请输入您的安全密码').fill('abc')
  await tap(phone, '确认设置安全密码')
  await expect(phone.getByText('仅支持6-20位纯数字、字母或组合')).toBeVisible()
  await phone.screenshot({ path: 'screenshots/personal-center.set-security-password~password.png' })
  await phone.getByPlaceholder('请输入您的安全密码').fill('abc123')
  const reloaded = phone.waitForResponse('**/getUserInfo')
  await tap(phone, '确认设置安全密码')
  await reloaded
  await tap(phone, '确定并返回')
  await tap(phone, '安全密码 设置与修改')
  await expect(phone.getByText('您的安全密码加密保护中...')).toBeVisible()
})

test('a new login password signs out and wipes the phone, once its notice is answered', async ({ openAs, backend }) => {
  const phone = await openAs('陈思雨', hub)
  await expect(phone.getByText('138****0005')).toBeVisible()
  await tap(phone, '登录密码')
  await tap(phone, '修改登录密码')
  await enterSmsCode(phone, backend, '13800000005')
  await tap(phone, '下一步')
  await phone.getByPlaceholder('请输入您的登录密码').fill('newpass1')
  await tap(phone, '确认设置登录密码')
  await expect.poll(() => backend.api.sessions.of(backend.demo.users.chen.id)).toEqual([])
  await expect(phone.getByText('登录密码修改成功')).toBeVisible()

  await phone.goBack()
  await tap(phone, '确定并返回')
  await expect(phone.getByText('验证码快捷登录')).toBeVisible()
  expect(await storedKeys(phone)).toEqual([])
})

test('a cancellation signs out this phone, also when its answer is lost, and tells the other one', async ({ openAs, backend }) => {
  const tablet = await openAs('陈思雨')
  const phone = await openAs('陈思雨', hub)
  await tap(phone, '注销账号')
  await expect(phone.getByRole('button', { name: '下一步' })).toBeDisabled()
  await phone.getByRole('checkbox').click()
  await tap(phone, '下一步')
  await enterSmsCode(phone, backend, '13800000005')
  await phone.route('**/user/app/cancel?*', route => route.fetch().then(() => route.abort()))
  await tap(phone, '确定注销')

  await expect(phone.getByText('注销成功')).toBeVisible()
  await expect(phone.getByText('验证码快捷登录')).toBeVisible()
  await expect(tablet.getByText('您的账号已注销')).toBeVisible()
})

test('whoever others depend on reads why he cannot cancel yet, and gets no code', async ({ openAs, backend }) => {
  const phone = await openAs('林嘉树', 'pages/personal-center/logout-verify')
  await tap(phone, '获取验证码')
  await expect(phone.getByRole('alert')).toContainText('的签约代表，请先')
  await phone.screenshot({ path: 'screenshots/personal-center.logout-verify~held.png' })
  expect(() => readCode(backend, backend.demo.users.lin.phoneNo)).toThrow()
})

test('the mark of a new agreement goes once the user has agreed', async ({ openAs }) => {
  const phone = await openAs('周雅宁', hub)
  await tap(phone, '协议 有新版本')
  await tap(phone, '隐私政策 有新版本')
  await tap(phone, '同意')
  await expect(phone.getByRole('button', { name: '隐私政策', exact: true })).toBeVisible()
  await tap(phone, '返回')
  await expect(phone.getByRole('button', { name: '协议', exact: true })).toBeVisible()
})

test('the settings are reached from the home page and offer a published version', async ({ openAs, backend }) => {
  playStandIn(backend, '应用版本', '新版本', '发布', { description: '全新的合同页' })
  const phone = await openAs('周雅宁')
  await tap(phone, '取消操作')
  await tap(phone, '个人信息')
  await tap(phone, '设置')
  await tap(phone, /版本更新.*有新版本/)
  await expect(phone.getByText('全新的合同页').filter({ visible: true })).toBeVisible()
})

test('the older pages change the password and bind an e-mail address', async ({ openAs, backend }) => {
  const phone = await openAs('陈思雨', 'pages/mine/mine-password')
  await phone.getByLabel('原密码').fill('woyuan123')
  await phone.getByLabel('新密码').fill('newpass1')
  await phone.getByLabel('确认密码').fill('newpass2')
  await tap(phone, '提交')
  await expect(phone.getByText('两次输入的密码不一致')).toHaveCount(2)
  await phone.getByLabel('确认密码').fill('newpass1')
  await tap(phone, '提交')
  await expect(phone.getByText('修改密码成功')).toBeVisible()

  const tablet = await openAs('陈思雨', 'pages/mine/mine-email')
  await tablet.getByRole('textbox', { name: '邮箱' }).fill('chen@')
  await expect(tablet.getByText('邮箱格式错误')).toBeVisible()
  await tablet.getByRole('textbox', { name: '邮箱' }).fill('chen@example.com')
  await tap(tablet, '获取验证码')
  await expect(tablet.getByText('验证码已发送至您的邮箱')).toBeVisible()
  await tablet.getByLabel('验证码').fill(readCode(backend, 'chen@example.com'))
  await tap(tablet, '绑定')
  await tap(tablet, '确认')
  await expect.poll(() => backend.demo.users.chen.email).toBe('chen@example.com')
})

test('the older pages save the profile and send a complaint', async ({ openAs, backend: { api, demo } }) => {
  const phone = await openAs('赵一航', 'pages/mine/mine-edit')
  await phone.getByLabel('个性签名').fill('慢慢来')
  await phone.getByRole('radio', { name: '女' }).click()
  await tap(phone, '提交')
  await expect.poll(() => demo.users.zhao).toMatchObject({ signature: '慢慢来', sex: 1, nickName: '赵一航' })

  const other = await openAs('陈思雨', 'pages/common/complaint')
  await other.getByRole('textbox').fill('有人冒用企业名称')
  await tap(other, '提交')
  await expect(other.getByText('感谢您的反馈')).toBeVisible()
  expect(api.world.table('feedback').all().at(-1)).toMatchObject({ description: '有人冒用企业名称', userId: demo.users.chen.id })
})

test('three taps start a debug console that lists no requests and no storage', async ({ openAs }) => {
  const phone = await openAs('陈思雨', 'pages/personal-center/logout')
  await phone.getByText('注销本账号后').click({ clickCount: 3 })
  await expect(phone.getByText('已开启')).toBeVisible()
  await phone.reload()
  await phone.locator('.eruda-entry-btn').click()
  await expect(phone.locator('.luna-tab-item')).toHaveText([/console/i, /info/i])
  await expect(phone.locator('.eruda-js-input')).toBeHidden()
})

test('the registration form makes an account and signs in', async ({ page, backend }) => {
  await page.addInitScript(() => localStorage.setItem('isNoFirstLogin', 'true'))
  await page.goto('/#/pages/register/register')
  await page.getByPlaceholder('手机号码').fill('+86 139 0000 0001')
  await tap(page, '获取验证码')
  await expect(page.getByLabel('换一张').locator('img')).toBeVisible()
  await page.getByPlaceholder('图形验证码').fill(backend.api.world.table('captchas').all()[0]!.digits)
  await tap(page, '确定')
  await expect(page.getByText('秒后重新获取')).toBeVisible()

  const values = { 验证码: readCode(backend, '13900000001'), 用户名: 'shen', 昵称: '若兰', 密码: 'ruolan88', 确认密码: 'ruolan88' }
  for (const [placeholder, value] of Object.entries(values)) await page.getByPlaceholder(placeholder, { exact: true }).fill(value)
  await page.getByText('我已阅读并同意').click()
  await tap(page, '注册并登录')
  await page.getByPlaceholder('请输入6位数字的体验邀请码').fill('202612')
  await tap(page, '确定')
  await expect(page).toHaveURL(/welcome-page/)
})
