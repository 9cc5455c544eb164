import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { samplePath } from '../../backend/authentication/samples'
import { PROVIDER } from '../../backend/merchants/provider'
import { VERIFIER } from '../../backend/merchants/realNameVerifier'
import { playStandIn } from '../../backend/testing'
import { chooseFiles, photographCode, playOnDevPage, readQrCode } from '../actions'
import { button } from '../finding'
import { expect, test } from '../world'

const businessesPath = 'pages/tools/account-management/merchantBusiness'

const shown = (phone: Page, text: string) => phone.getByText(text).filter({ visible: true })
const title = (phone: Page) => phone.getByRole('heading', { level: 1 })
const back = (phone: Page) => button(phone, '返回').first().tap()

async function expectSavedCodeToScan(phone: Page) {
  const text = await readQrCode(await photographCode(phone))
  const [download] = await Promise.all([phone.waitForEvent('download'), button(phone, '保存图片').tap()])
  expect(text).toContain('/dev/')
  expect(await readQrCode(await readFile(await download.path()))).toBe(text)
}

async function addCardSide(phone: Page, side: string, sample: string) {
  const buffer = await (await phone.request.get(samplePath(sample))).body()
  await chooseFiles([button(phone, `上传${side}`), button(phone, '相册')], { name: 'card.png', mimeType: 'image/png', buffer })
  await expect(button(phone, '相册')).toHaveCount(0)
}

test('an agent takes the WeChat verification through a rejection and all its steps', async ({ openAs, backend, page: desk }) => {
  test.slow()
  const matter = '启明储能（新能源）微信'
  playStandIn(backend, PROVIDER, matter, '通过')
  const phone = await openAs('顾明远', businessesPath, { id: backend.demo.merchants.qiming.id })
  await phone.getByText('开通微信').tap()
  await button(phone, '去申请').tap()

  await phone.getByLabel('身份证件居住地').fill('上海市浦东新区示例路1号')
  await phone.getByText('联系人类型').tap()
  await phone.getByRole('dialog').getByText('经办人').tap()
  await chooseFiles(button(phone, '上传附件'))
  await addCardSide(phone, '身份证人像面', 'id-gu')
  await addCardSide(phone, '身份证国徽面', 'id-back')
  await expect(shown(phone, '2040-05-18')).toBeVisible()
  await phone.getByLabel('联系人身份证号码').fill('990101198203120011')
  await button(phone, '提交').tap()
  await expect(shown(phone, '请完善联系人手机号')).toBeInViewport()
  await phone.getByLabel('联系人手机号').fill('13800000009')
  await button(phone, '提交').tap()
  await expect(shown(phone, '138****0009')).toBeVisible()

  await playOnDevPage(desk, VERIFIER, matter, '驳回', { 驳回原因: '手机号无法接通' })
  await back(phone)
  await button(phone, '前往修改').tap()
  await expect(shown(phone, '手机号无法接通')).toBeVisible()
  await button(phone, '修改').tap()
  await phone.getByRole('textbox', { name: '联系人手机号' }).fill('13800000001')
  await button(phone, '提交').tap()
  await expect(shown(phone, '您的业务信息正在审核中')).toBeVisible()

  for (const [label, nextTitle] of [['通过', '待确认联系'], ['扫码确认联系信息', '待账户验证'], ['扫码账户验证', '待账户验证']] as const) {
    playStandIn(backend, VERIFIER, matter, label)
    await back(phone)
    await button(phone, '前往处理').tap()
    await expect(title(phone)).toHaveText(nextTitle)
  }
  await expectSavedCodeToScan(phone)
  playStandIn(backend, VERIFIER, matter, '扫码授权')
  await back(phone)
  await expect(shown(phone, '审核通过-已授权')).toBeVisible()
})

test('a cancelled Alipay verification is started again with another phone number; a failed read shows no state', async ({ openAs, backend }) => {
  const matter = '启明储能（新能源）支付宝'
  playStandIn(backend, VERIFIER, matter, '作废')
  const phone = await openAs('顾明远', businessesPath, { id: backend.demo.merchants.qiming.id })
  await phone.getByText('开通支付宝').tap()
  await button(phone, '前往处理').tap()
  await button(phone, '修改').tap()

  const mobile = phone.getByRole('textbox', { name: '联系人手机号' })
  await mobile.press('End')
  await mobile.press('Backspace')
  await expect(mobile).toHaveValue('')
  await button(phone, '提交').tap()
  await expect(shown(phone, '请输入正确的手机号')).toBeVisible()
  await mobile.fill('19900000001')
  await button(phone, '提交').tap()
  await expect(shown(phone, '199****0001')).toBeVisible()

  // The notice of it makes the page load again, which must not use up the failure below.
  const renewal = phone.waitForResponse('**/aliRealNameInfo/*')
  playStandIn(backend, VERIFIER, matter, '通过')
  await renewal
  // The page also tries again by itself, and that try is held back so that the button stays for the tap.
  let release = () => {}
  const released = new Promise<void>((resolve) => { release = resolve })
  await phone.route('**/aliRealNameInfo/*', route => released.then(() => route.continue()))
  await phone.route('**/aliRealNameInfo/*', route => route.abort(), { times: 1 })
  await back(phone)
  await expect(button(phone, '重新加载')).toBeVisible()
  await expect(shown(phone, '已作废')).toHaveCount(0)
  await button(phone, '重新加载').tap()
  release()
  await expect(shown(phone, '待确认联系信息')).toBeVisible()
  await button(phone, '前往处理').tap()
  await expect(title(phone)).toHaveText('待联系人/法人确认')
  await expectSavedCodeToScan(phone)
})
