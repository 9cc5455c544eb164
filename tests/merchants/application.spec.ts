import type { Locator, Page } from '@playwright/test'
import { samplePath } from '../../backend/authentication/samples'
import { PROVIDER } from '../../backend/merchants/provider'
import type { Backend } from '../../backend/server'
import { playStandIn } from '../../backend/testing'
import { chooseFiles, playOnDevPage, samplePicture } from '../actions'
import { button, shownExactly } from '../finding'
import { addressOf, expect, restart, test } from '../world'

const accountsPath = 'pages/tools/account-management/account-management'
const formPath = 'pages/tools/account-management/merchant-activation-edit'

const row = (phone: Page, label: string) => phone.locator('.van-field', { has: phone.getByText(label, { exact: true }) }).filter({ visible: true })

async function openAccounts(phone: Page, { demo }: Backend) {
  const { space, node } = demo.spaces.qiming
  const current = { id: space.id, spaceName: space.name, opeId: node.id, opeName: node.name, spaceType: space.kind }
  await phone.evaluate(text => localStorage.setItem('current-space-data', text), JSON.stringify(JSON.stringify(current)))
  await phone.goto(addressOf(accountsPath))
}

/** With the name of a sample document, the back end can read the picture. */
async function addPicture(phone: Page, title: string, sample?: string) {
  const file = sample ? { name: `${sample}.png`, mimeType: 'image/png', buffer: await (await phone.request.get(samplePath(sample))).body() } : samplePicture()
  await chooseFiles([button(phone, `上传${title}`), button(phone, '相册')], file)
  await expect(button(phone, '相册')).toHaveCount(0)
}

async function chooseRegion(phone: Page, label: string, ...places: string[]) {
  await row(phone, label).tap()
  for (const place of places) await phone.getByRole('listitem').getByText(place).tap()
  await expect(phone.getByRole('dialog')).toHaveCount(0)
}

async function takeFirstChoice(phone: Page, label: string) {
  await row(phone, label).tap()
  await button(phone, '确定').tap()
  await expect(phone.getByRole('dialog')).toHaveCount(0)
}

async function agreeAndSubmit(phone: Page) {
  await phone.getByLabel('同意协议').tap()
  await button(phone, '提交认证').tap()
}

test('a merchant is applied for from its pictures, kept as a draft, rejected, corrected and opened', async ({ openAs, backend, page: desk }) => {
  test.slow()
  const phone = await openAs('顾明远')
  await openAccounts(phone, backend)
  await button(phone, '添加').tap()
  await phone.getByRole('dialog').getByText('文化创意', { exact: true }).tap()
  await button(phone, '确定').tap()

  await addPicture(phone, '营业执照影像', 'licence-qiming')
  await expect(phone.getByLabel('企业名称')).toHaveValue('上海启明储能科技有限公司')
  await expect(phone.getByRole('checkbox', { name: '长期有效' }).first()).toBeChecked()
  await addPicture(phone, '身份证人像面', 'id-gu')
  await addPicture(phone, '身份证国徽面', 'id-back')
  await addPicture(phone, '开户许可证', 'permit-qiming')
  await expect(phone.getByLabel('银行账号')).not.toHaveValue('')
  await phone.getByLabel('商户简称').fill('启明文创')
  await button(phone, '暂存').tap()
  await expect(shownExactly(phone, '暂存成功')).toBeVisible()
  await button(phone, '返回').tap()
  await restart(phone)
  await phone.locator('article', { hasText: '启明文创' }).getByText('开通收款商户').tap()

  await phone.getByLabel('联行号').fill('308290000011')
  await button(phone, '提交认证').tap()
  await expect(shownExactly(phone, '请完善省市区')).toBeInViewport()
  await chooseRegion(phone, '省市区', '江苏省', '苏州市', '姑苏区')
  await chooseRegion(phone, '经营省市区', '江苏省', '苏州市', '姑苏区')
  await chooseRegion(phone, '银行所在省市', '江苏省', '苏州市')
  for (const label of ['经营类型', '请选择通知方式']) await takeFirstChoice(phone, label)
  for (const title of ['店铺门头照', '店铺场景/工作区域照', '店铺收银台/公司前台照']) await addPicture(phone, title)
  const typed = { 经营详细地址: '平江路 18 号', 商户联系人: '周雅宁', 联系人手机号: '13800000002', 联系人邮箱: 'a@qiming.example', 管理员账号: 'qm_1', 银行编码: '0308' }
  for (const [label, text] of Object.entries(typed)) await phone.getByLabel(label).fill(text)
  await button(phone, '提交认证').tap()
  await expect(phone.getByText(/请阅读《.+》协议勾选后提交/)).toBeVisible()
  await agreeAndSubmit(phone)
  await expect(shownExactly(phone, '您的商户信息正在审核中...')).toBeVisible()
  await expect(shownExactly(phone, '5000.00 万元')).toBeVisible()

  await playOnDevPage(desk, PROVIDER, '启明文创', '驳回', { 驳回原因: '联系人有误' })
  await button(phone, '返回').tap()
  const card = phone.locator('article', { hasText: '启明文创' })
  await card.getByText('前往修改').tap()
  await phone.getByLabel('商户联系人').fill('顾明远')
  await agreeAndSubmit(phone)
  await expect(shownExactly(phone, '您的商户信息正在审核中...')).toBeVisible()
  await playOnDevPage(desk, PROVIDER, '启明文创', '通过')
  await button(phone, '返回').tap()
  await card.getByText('业务设置').tap()
  await expect(phone.getByRole('button', { name: '开通大额支付' })).toContainText('审核通过')
})

test('a change of an open merchant goes through the signing step and leaves neither form nor data behind', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远')
  await openAccounts(phone, backend)
  await button(phone, '查看信息').tap()
  await button(phone, '修改').tap()
  await agreeAndSubmit(phone)
  await expect(shownExactly(phone, '您尚未修改任何信息')).toBeVisible()
  await phone.getByLabel('银行账号').fill('990042')
  await expect(row(phone, '管理员账号').locator('input')).toHaveCount(0)
  await button(phone, '提交认证').tap()

  await row(phone, '签约人').tap()
  await phone.getByRole('radio', { name: '经办人签约' }).tap()
  await button(phone, '确定').tap()
  await row(phone, '姓名').locator('input').fill('周雅宁')
  await row(phone, '身份证').locator('input').fill('990101199006180022')
  await button(phone, '提交').tap()
  await expect(shownExactly(phone, '请输入手机号')).toBeVisible()
  expect(await phone.evaluate(() => JSON.stringify(localStorage))).not.toContain('990042')
  await row(phone, '手机号').locator('input').fill('13800000002')
  await button(phone, '提交').tap()
  await expect(row(phone, '银行账号')).toContainText(backend.demo.merchants.qiming.details.cardNo)
  await expect(phone.getByText('修改的信息正在审核中')).toBeVisible()

  playStandIn(backend, PROVIDER, '启明储能（新能源）信息修改', '签约')
  await button(phone, '修改记录').tap()
  await button(phone, '修改详情').first().tap()
  await expect(phone.locator('header', { hasText: '已变更' })).toHaveText([/银行卡信息/])
  await expect(row(phone, '签约人')).toContainText('经办人签约')
  for (const title of ['修改记录', '收款商户开通', '账户管理']) {
    await button(phone, '返回').tap()
    await expect(phone.getByRole('heading', { level: 1 })).toHaveText(title)
  }
})

test('an unreadable picture stays and offers another try; the reading of a removed one is dropped', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远', formPath, { id: backend.demo.merchants.draft.id })
  await addPicture(phone, '身份证人像面')
  await button(phone, '返回填写').tap()
  await expect(button(phone, '查看身份证人像面')).toBeVisible()

  let answer = () => {}
  const isRemoved = new Promise<void>((resolve) => { answer = resolve })
  await phone.route('**/ocrBusinessLicense', route => isRemoved.then(() => route.continue()))
  await addPicture(phone, '营业执照影像', 'licence-hengyue')
  await expect(shownExactly(phone, '识别中')).toBeVisible()
  await button(phone, '删除营业执照影像').tap()
  await button(phone, '删除').tap()
  answer()
  // Saving waits for the reading.
  await button(phone, '暂存').tap()
  await expect(shownExactly(phone, '暂存成功')).toBeVisible()
  expect(backend.demo.merchants.draft.details).toMatchObject({ licensePic: '', regName: '上海启明储能科技有限公司' })

  await openAccounts(phone, backend)
  await phone.locator('article', { hasText: backend.demo.merchants.draft.details.shortName }).getByText('开通收款商户').tap()
  await phone.route('**/im/image/upload', () => {})
  await addPicture(phone, '店铺门头照')
  await button(phone, '暂存').tap()
  await button(phone, '返回').tap()
  await expect(shownExactly(phone, '已暂存，离开时未传完的图片没有保存')).toBeVisible()
})

test('ten thousand categories open on the stored one, and only a screenful is drawn', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远', formPath, { id: backend.demo.merchants.rejected.id })
  const data = Array.from({ length: 10_000 }, (_, index) => ({ mcc: String(index), mccName: `行业${index}` }))
  await phone.route('**/findMccPageList', route => route.fulfill({ json: { code: 1000, data: { data, totalCount: data.length } } }), { times: 1 })
  await row(phone, '所属行业').tap()
  await expect(phone.getByRole('radio', { checked: true })).toBeInViewport()
  expect(await phone.getByRole('radio').count()).toBeLessThan(50)

  await phone.getByLabel('搜索行业').fill('检测')
  await phone.keyboard.press('Enter')
  await phone.getByRole('radio', { name: '检测与认证' }).tap()
  await button(phone, '确定').tap()
  await expect(row(phone, '所属行业')).toContainText('检测与认证')
})

test('an end date needs its start, and a municipality is shown once but sent as province and city', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远')
  await openAccounts(phone, backend)
  await button(phone, '添加').tap()
  await phone.getByRole('dialog').getByText('文化创意', { exact: true }).tap()
  await button(phone, '确定').tap()
  const [begin, end] = [row(phone, '证件开始日期').first(), row(phone, '证件结束日期').first()]
  const aDate = /\d{4}-\d\d-\d\d/
  async function takeToday(dateRow: Locator) {
    await expect(phone.getByRole('dialog')).toHaveCount(0)
    await dateRow.getByText('请选择').tap()
    await button(phone, '确定').tap()
  }

  await takeToday(end)
  await expect(shownExactly(phone, '请先选择证件开始日期')).toBeVisible()
  await expect(end).not.toContainText(aDate)
  await takeToday(begin)
  await takeToday(end)
  await expect(end).toContainText(aDate)
  await expect(phone.getByRole('dialog')).toHaveCount(0)

  await chooseRegion(phone, '省市区', '上海市', '上海市', '浦东新区')
  await expect(shownExactly(phone, '上海市浦东新区')).toBeVisible()
  const [draft] = await Promise.all([phone.waitForRequest('**/order/draft?*'), button(phone, '暂存').tap()])
  expect(draft.postDataJSON()).toMatchObject({ regProvincialAndUrbanAreas: '上海市上海市浦东新区', licenseValidityType: '0' })
  await expect(shownExactly(phone, '暂存成功')).toBeVisible()
})

test('a draft whose answer was lost is found again, with another text and after a reload', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远')
  await openAccounts(phone, backend)
  await button(phone, '添加').tap()
  await phone.getByRole('dialog').getByText('文化创意', { exact: true }).tap()
  await button(phone, '确定').tap()
  const drafts = () => backend.api.world.table('merchants').filter(({ details }) => /^文创/.test(details.shortName)).map(({ details }) => details.shortName)
  const name = phone.getByLabel('商户简称')

  await phone.route('**/order/draft?*', route => route.fetch().then(() => route.abort()), { times: 1 })
  await name.fill('文创一')
  await button(phone, '暂存').tap()
  await expect(shownExactly(phone, '网络异常，请稍后重试')).toBeVisible()
  expect(drafts()).toEqual(['文创一'])
  await name.fill('文创二')
  await button(phone, '暂存').tap()
  await expect(shownExactly(phone, '暂存成功')).toBeVisible()

  await restart(phone)
  await expect(name).toHaveValue('文创二')
  await name.fill('文创三')
  await button(phone, '暂存').tap()
  await expect(shownExactly(phone, '暂存成功')).toBeVisible()
  expect(drafts()).toEqual(['文创三'])
})
