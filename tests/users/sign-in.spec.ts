import type { Page } from '@playwright/test'
import { signInByPassword } from '../actions'
import { expect, test } from '../world'

/** Reads the newest code that was sent to the number, on the page where a person finds it. */
async function readSms(page: Page, phone: string): Promise<string> {
  const standIns = await (await page.request.get('/dev/')).text()
  return standIns.match(new RegExp(`${phone}：(\\d{6})`))![1]!
}

async function fillCode(page: Page, phone: string) {
  await page.getByPlaceholder('请输入手机号').fill(phone)
  await page.getByText('获取验证码').click()
  await expect(page.getByText('60秒')).toBeVisible()
  await page.getByPlaceholder('请输入验证码').fill(await readSms(page, phone))
}

test('a new user comes from the guide to a digital identity and home', async ({ page, backend }) => {
  await page.goto('/?system=android')
  await page.getByRole('button', { name: '同意', exact: true }).click()
  for (const slide of ['找到伙伴', '当面签约', '放心履约']) await page.getByRole('button', { name: slide }).click()

  await fillCode(page, '13912345678')
  await page.getByRole('button', { name: '登录/注册' }).click()
  await expect(page.getByRole('alertdialog').or(page.getByRole('dialog')).getByText('《用户协议》')).toBeVisible()
  await page.getByRole('button', { name: '同意', exact: true }).click()
  await page.getByPlaceholder('请输入6位数字的体验邀请码').fill('202612')
  // The code is bound, but the answer is lost.
  await page.route('**/bindInviteCode', route => route.fetch().then(() => route.abort()), { times: 1 })
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('网络异常，请稍后重试')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()

  // The first save fails: the same identity is saved at the next try.
  await page.route('**/updateUserInfo', route => route.abort(), { times: 1 })
  await page.getByRole('button', { name: '立即获取' }).click()
  await page.getByRole('button', { name: '立即获取' }).click()
  await expect(page.getByText('沃垣数字DID名片')).toBeVisible()
  await expect(page.getByText('13912345678')).toBeVisible()
  await expect(page.getByAltText('二维码')).toBeVisible()
  await page.getByRole('button', { name: '进入首页' }).click()
  await expect(page.getByRole('button', { name: '智能制造' })).toBeVisible()

  const { id } = backend.api.world.table('users').find(user => user.phoneNo === '13912345678')!
  await expect.poll(() => backend.api.hub.isOnline(id)).toBe(true)
  await page.goto('/')
  await expect(page.getByRole('button', { name: '智能制造' })).toBeVisible()
})

test('a login whose invitation code is due opens nothing', async ({ page, backend }) => {
  await page.goto('/#/pages/login/login')
  await fillCode(page, '13912345678')
  await page.getByText('我已阅读并同意').tap()
  await page.getByRole('button', { name: '登录/注册' }).click()
  await expect(page.getByText('请输入体验邀请码')).toBeVisible()

  await page.goto('/?launch=woyuan://pages/did-business-card/did-person-card?timestamp=1#/pages/home/index')
  await expect(page.getByText('验证码快捷登录')).toBeVisible()
  await signInByPassword(page, '13800000002')
  await expect.poll(() => backend.api.hub.isOnline(2)).toBe(true)
  const { id } = backend.api.world.table('users').find(user => user.phoneNo === '13912345678')!
  expect(backend.api.hub.isOnline(id)).toBe(false)
})

test('a forgotten password is replaced and signs in', async ({ page, backend }) => {
  await page.goto('/#/pages/login/login')
  await signInByPassword(page, '13800000004', 'forgotten')
  await expect(page.getByText('账号或密码错误')).toBeVisible()

  await page.getByText('忘记密码').click()
  await fillCode(page, '13800000004')
  await page.getByPlaceholder('请输入密码').fill('newpass1')
  await page.getByRole('button', { name: '重置并重新登录' }).click()
  await expect(page.getByText('密码修改并登录成功')).toBeVisible()
  await expect(page.getByRole('button', { name: '智能制造' })).toBeVisible()
  await expect.poll(() => backend.api.hub.isOnline(4)).toBe(true)
})

test('a number without an account is led to the SMS code; the phone\'s carrier signs in with its proof only', async ({ page }) => {
  const sent: { loginType: number, userName: string, openid?: string }[] = []
  page.on('request', request => new URL(request.url()).pathname.endsWith('/user/login') && sent.push(request.postDataJSON()))
  await page.addInitScript(() => {
    const CarrierLogin = {
      preLogin: async () => { if (!sessionStorage.getItem('carrier')) throw new Error('no SIM') },
      login: async () => ({ openid: 'o1', access_token: 't1' }),
      callFunction: async () => ({ result: { data: { phoneNumber: '13800000001' } } }),
      close: async () => {},
    }
    Object.assign(window, { Capacitor: { isNativePlatform: () => false, getPlatform: () => 'web', Plugins: { CarrierLogin } } })
  })
  await page.goto('/#/pages/login/login')
  await signInByPassword(page, '13899990000')
  await expect(page.getByText('手机号暂未注册，已为您切换快捷登录')).toBeVisible()
  await expect(page.getByPlaceholder('请输入手机号')).toHaveValue('13899990000')

  await page.getByText('本机号码一键登录').click()
  await page.getByRole('button', { name: '知道了' }).click()
  await page.evaluate(() => sessionStorage.setItem('carrier', 'yes'))
  await page.getByText('本机号码一键登录').click()
  await expect(page.getByText('运营商认证失败')).toBeVisible()
  expect(sent.at(-1)).toMatchObject({ loginType: 3, userName: '13800000001', openid: 'o1', access_token: 't1' })
})
