import type { Browser, Page } from '@playwright/test'
import { demoPassword } from '../../backend/demo/users'
import { confirm, signWithPassword, tap, untilPresent } from '../contracts/steps'
import { expect, newPhone, test } from '../world'

/** `npm run screenshots` names the folder, and so makes the README's pictures. */
async function photograph(phone: Page, name: string) {
  if (!process.env.TOUR_PICTURES) return
  await phone.waitForTimeout(2000)
  await phone.screenshot({ path: `${process.env.TOUR_PICTURES}/${name}.jpg`, quality: 85 })
}

async function signIn(browser: Browser, url: string, phoneNo: string) {
  const phone = await newPhone(browser, url)
  await phone.goto('/')
  await tap(phone, '账号密码登录')
  await phone.getByPlaceholder('请输入手机号').fill(phoneNo)
  await phone.getByPlaceholder('请输入密码').fill(demoPassword)
  await phone.getByText('我已阅读并同意').tap()
  await tap(phone, '登录')
  return phone
}

async function openPosition(phone: Page) {
  await phone.getByRole('tab', { name: '企业' }).click()
  await phone.getByText('启明储能', { exact: true }).click()
  await tap(phone, '企业岗位')
  await phone.getByText('现场主管岗位合约').click()
  await phone.getByRole('tab', { name: '合同视图' }).click()
}

test('the README\'s tour ends in a signature and a payment', async ({ backend, browser }) => {
  test.slow()
  const gu = await signIn(browser, backend.url, '13800000001')
  await tap(gu, '智能制造')
  await tap(gu, '知道了')
  await expect(gu.getByRole('button', { name: '项目库' })).toBeVisible()
  await photograph(gu, 'industry')
  await tap(gu, '返回首页')

  await tap(gu, '数字空间')
  await gu.getByText('临港储能电站二期建设', { exact: true }).click()
  await expect(gu.getByRole('button', { name: '空间共治' })).toBeVisible()
  await photograph(gu, 'space')
  await tap(gu, '返回')

  const lin = await signIn(browser, backend.url, '13800000003')
  await tap(lin, '数字空间')
  for (const phone of [gu, lin]) await openPosition(phone)
  await untilPresent(backend, backend.demo.contracts.siteManager.id)
  await expect(gu.getByRole('button', { name: '发起确认' })).toBeVisible()
  await photograph(gu, 'contract')
  await tap(gu, '发起确认')
  await tap(gu, '开始')
  await tap(lin, '前往确认')
  for (const phone of [gu, lin]) {
    await confirm(phone)
    await signWithPassword(phone)
  }
  await expect(gu.getByText('企业岗位合约已签署成功')).toBeVisible()

  await gu.goto('/')
  await tap(gu, '数字空间')
  await tap(gu, '待办')
  await expect(gu.getByText('当日').first()).toBeVisible()
  await photograph(gu, 'todos')
  await tap(gu, '返回')
  await gu.getByRole('tab', { name: '企业' }).click()
  await gu.getByText('启明储能', { exact: true }).click()
  await tap(gu, '工具')
  await gu.getByRole('button', { name: '财务管理' }).click()
  await gu.getByRole('button', { name: '付款单' }).first().click()
  await gu.getByRole('article', { name: '运输与保险费' }).getByRole('button', { name: '去支付' }).click()
  await gu.getByRole('radio', { name: '支付宝支付' }).tap()
  await photograph(gu, 'cashier')
  const [wallet] = await Promise.all([gu.context().waitForEvent('page'), tap(gu, '确认付款')])
  await tap(wallet, '确认支付')
  await expect(wallet.getByRole('status')).toContainText('支付成功')
  for (const phone of [gu, lin]) await phone.context().close()
})
