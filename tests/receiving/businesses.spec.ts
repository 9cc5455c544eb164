import type { Page } from '@playwright/test'
import { findBusiness } from '../../backend/merchants/businesses'
import { PROVIDER } from '../../backend/merchants/provider'
import { playStandIn } from '../../backend/testing'
import { PayType } from '../../src/api/merchantBusiness'
import { chooseFiles } from '../actions'
import { button, shownExactly } from '../finding'
import { addressOf, expect, test } from '../world'
import { openMerchant, turnDown } from './merchants'

const listPath = 'pages/tools/account-management/merchantBusiness'

const field = (phone: Page, name: string) => phone.getByRole('textbox', { name })
const businessRow = (phone: Page, title: string) => phone.getByRole('button', { name: title })
const back = (phone: Page) => phone.getByLabel('返回').filter({ visible: true }).tap()

async function choose(phone: Page, label: string, choice: string) {
  await shownExactly(phone, label).tap()
  await phone.getByRole('radio', { name: choice }).tap()
  await button(phone, '确定').tap()
  await expect(button(phone, '确定')).toHaveCount(0)
}

test('e-bank is applied for by a handling person, rejected, and sent again with everything filled in', async ({ openAs, backend }) => {
  const play = (label: string) => playStandIn(backend, PROVIDER, '恒岳智造', label)
  const phone = await openAs('王启明', listPath, { id: openMerchant(backend).merchantId })
  await businessRow(phone, '开通网银支付').tap()
  await choose(phone, '商户业务类型', '工程与技术服务')
  await choose(phone, '线上业务类型', '物流运输')
  await button(phone, '下一步').tap()
  await expect(shownExactly(phone, '请上传补充资料')).toBeVisible()
  await chooseFiles([button(phone, '上传道路运输经营许可证'), button(phone, '相册')])
  await button(phone, '下一步').tap()

  await choose(phone, '签约人', '经办人签约')
  await field(phone, '姓名').fill('许文静')
  await field(phone, '身份证').fill('320506800101002')
  await button(phone, '提交').tap()
  await expect(shownExactly(phone, '手机号码格式错误，请重新输入')).toBeVisible()
  await field(phone, '手机号').fill('13800000009')
  await button(phone, '上一步').tap()
  await button(phone, '下一步').tap()
  await button(phone, '提交').tap()
  await expect(shownExactly(phone, '138****0009')).toBeVisible()

  play('签约')
  play('驳回')
  await back(phone)
  await businessRow(phone, '开通网银支付 审核拒绝').tap()
  await button(phone, '修改').tap()
  await button(phone, '下一步').tap()
  await expect(field(phone, '姓名')).toHaveValue('许文静')
  await button(phone, '提交').tap()
  await expect(shownExactly(phone, '您的业务信息正在审核中...')).toBeVisible()
  await expect(button(phone, '查看道路运输经营许可证')).toBeVisible()
  await back(phone)
  await expect(businessRow(phone, '开通网银支付 审核中')).toBeVisible()
})

test('the legal person of the merchant that was opened before does not sign', async ({ openAs, backend }) => {
  const { api, demo: { merchants: { hengyue, underReview: merchant } } } = backend
  const { merchantId, industryId } = openMerchant(backend)
  merchant.details.legalName = '许文静'
  const phone = await openAs('王启明', listPath, { id: hengyue.id })
  await expect(businessRow(phone, '开通分账')).toBeVisible()
  await phone.goto(addressOf('pages/tools/account-management/activateFenzhang', { merchantId, industryId }))
  await field(phone, '手机号').fill('13800000009')
  await button(phone, '提交').tap()
  await expect(shownExactly(phone, '审核中')).toBeVisible()
  expect(findBusiness(api, merchant, PayType.SPLIT)!.signatory!.name).toBe('许文静')
})

test('WeChat and Alipay are corrected from their hubs, and the forms leave the way back', async ({ openAs, backend }) => {
  const { api, demo: { merchants: { underReview: merchant } } } = backend
  turnDown(backend, PayType.WECHAT, 'N', '类目不符')
  turnDown(backend, PayType.ALIPAY, 'C')
  const phone = await openAs('王启明', listPath, { id: merchant.id })

  await businessRow(phone, '开通微信').tap()
  await shownExactly(phone, '前往修改').tap()
  await button(phone, '修改').tap()
  await expect(button(phone, '下一步')).toBeVisible()
  await shownExactly(phone, '商户经营类目').tap()
  await expect(phone.getByRole('radio', { checked: true })).toHaveText(['商业服务', '工程服务', '设备维修'])
  await phone.getByRole('radio', { name: '交通物流' }).tap()
  await button(phone, '提交').tap()
  await expect(shownExactly(phone, '请选择经营类目')).toBeVisible()
  for (const name of ['出行', '充电桩']) await phone.getByRole('radio', { name }).tap()
  await button(phone, '提交').tap()
  await expect(button(phone, '提交')).toHaveCount(0)
  await button(phone, '下一步').tap()
  await button(phone, '提交').tap()
  await expect(shownExactly(phone, '前往查看')).toBeVisible()
  expect(findBusiness(api, merchant, PayType.WECHAT)!.details!.wxPayInfo).toMatchObject({ shortName: '恒岳电气安装', mccName: '充电桩' })

  await back(phone)
  await businessRow(phone, '开通支付宝').tap()
  await shownExactly(phone, '前往修改').tap()
  await field(phone, '商户简称').fill(' 恒岳智造工厂 ')
  await button(phone, '下一步').tap()
  await field(phone, '手机号').fill('13800000004')
  await button(phone, '提交').tap()
  await expect(shownExactly(phone, '提交成功')).toBeVisible()
  await shownExactly(phone, '前往查看').tap()
  await expect(shownExactly(phone, '恒岳智造工厂')).toBeVisible()
})

for (const name of ['微信', '支付宝']) {
  test(`the hub of ${name} learns of a first application, and opens the verification once it has passed`, async ({ openAs, backend }) => {
    const play = (label: string) => playStandIn(backend, PROVIDER, '恒岳智造', label)
    play('通过')
    const phone = await openAs('王启明', listPath, { id: backend.demo.merchants.underReview.id })
    const step = (title: string) => phone.getByRole('region', { name: title })

    await businessRow(phone, `开通${name} 前往开通`).tap()
    await step('收款业务').getByRole('button', { name: '去申请' }).tap()
    await button(phone, '下一步').tap()
    await field(phone, '手机号').fill('13800000004')
    await button(phone, '提交').tap()
    await expect(step('收款业务')).toContainText('审核中')
    await back(phone)

    play('签约')
    play('通过')
    await businessRow(phone, `开通${name}`).tap()
    await step('实名及核验').getByRole('button', { name: '去申请' }).tap()
    await expect(shownExactly(phone, '实名认证类型')).toBeVisible()
  })
}
