import type { Page } from '@playwright/test'
import { postMessage } from '../../backend/chats/groups'
import { modulesOf } from '../../backend/contracts/modules'
import type { Contract } from '../../backend/contracts/records'
import { tellChanged } from '../../backend/contracts/rooms'
import type { Backend } from '../../backend/server'
import { backToEditing, startSigningConfirmation } from '../../backend/signing/confirmations'
import { playOnDevPage } from '../actions'
import { expect, restart, test, untilAnswered } from '../world'
import { confirm, confirmWithName, moduleOf, openContract, signWithPassword, tap, untilPresent } from './steps'

/** A channel stands in the list of chats once something has been said in it. */
async function meet(backend: Backend, openAs: (name: string, path: 'pages/chat/chat') => Promise<Page>, contract: Contract, ...names: string[]) {
  postMessage(backend.api, { groupId: contract.groupId, sendId: contract.initiatorId, content: '请看合约' })
  const phones = await Promise.all(names.map(async (name) => {
    const phone = await openAs(name, 'pages/chat/chat')
    await openContract(phone, contract.name)
    return phone
  }))
  await untilPresent(backend, contract.id, names.length)
  return phones as [Page, Page]
}

async function startConfirmation(starter: Page, other: Page) {
  await tap(starter, '发起确认')
  await tap(starter, '开始')
  await tap(other, '前往确认')
}

test('a position is confirmed, taken back, and signed with both security passwords', async ({ openAs, backend }) => {
  test.slow()
  const [gu, lin] = await meet(backend, openAs, backend.demo.contracts.siteManager, '顾明远', '林嘉树')
  await startConfirmation(gu, lin)
  await expect(lin.getByRole('button', { name: '请仔细浏览合约内容' })).toBeDisabled()
  await expect(moduleOf(lin, '基本信息').getByRole('textbox')).toBeDisabled()
  for (const name of ['更多', '查找聊天记录']) await tap(gu, name)
  await gu.getByPlaceholder('搜索聊天内容').focus()
  await tap(lin, '返回修改')
  await tap(lin, '确认返回')
  await expect(gu.getByText('对方取消了签约确认!')).toBeAttached()
  // What opens on the page below takes no keyboard away.
  await expect(gu.getByPlaceholder('搜索聊天内容')).toBeFocused()
  await tap(gu, '返回')
  await tap(gu, '知道了')

  await startConfirmation(lin, gu)
  await confirm(gu)
  // The phones haven't heard that another text was put to signature.
  const { api, demo: { contracts: { siteManager } } } = backend
  backToEditing(api, siteManager)
  startSigningConfirmation(api, siteManager)
  tellChanged(api, siteManager.id)
  // A tap that followed so soon would count as the second of a double tap.
  for (const phone of [gu, lin]) await phone.getByRole('button', { name: '前往确认' }).press('Enter')
  await confirm(gu)
  await signWithPassword(gu, 'wrong123')
  await expect(gu.getByText('安全密码错误，请重新输入')).toBeVisible()
  await confirm(gu)
  let answer = () => {}
  const isHeldBack = new Promise<void>((resolve) => { answer = resolve })
  await gu.route('**/contract-confirm/handleVote', async (route) => {
    const response = await route.fetch()
    await isHeldBack
    await route.fulfill({ response })
  })
  await signWithPassword(gu)
  await expect(gu.getByText('我方已确认并签名')).toBeVisible()
  await confirm(lin)
  await signWithPassword(lin)
  for (const phone of [gu, lin]) await expect(phone.getByText('企业岗位合约已签署成功')).toBeVisible()
  // An answer that comes only now takes the good news from no screen.
  answer()
  await untilAnswered(gu)

  await tap(lin, '返回签约沟通频道')
  await expect(lin.getByText('启明储能运营凭证')).toBeVisible()
  await expect(lin.getByRole('tab', { name: '签约完成' })).toBeVisible()
  await tap(gu, '返回数字空间')
  await expect(gu).toHaveURL(/space-details/)
  await expect(gu.getByRole('heading', { name: '启明储能' })).toBeVisible()
})

test('a text that has not reached the phone can not be confirmed', async ({ openAs, backend }) => {
  const { api, demo: { contracts: { siteManager } } } = backend
  const phone = await openAs('林嘉树', 'pages/contract-view/contract-view', { id: siteManager.id })
  const name = moduleOf(phone, '基本信息').getByRole('textbox')
  await expect(name).toHaveValue(siteManager.name)
  await untilPresent(backend, siteManager.id, 1)

  const module = modulesOf(api, siteManager.id).find(({ type }) => type === 'BASE_INFO')!
  const address = `**/contract-module/info/${module.id}?*`
  await phone.route(address, route => route.abort())
  siteManager.name = '改过的岗位合约'
  startSigningConfirmation(api, siteManager)
  tellChanged(api, siteManager.id)
  await expect(phone.getByText('签约状态加载失败')).toBeVisible()
  await phone.unroute(address)
  await expect(phone.getByRole('button', { name: '我方确认' })).toBeVisible({ timeout: 30_000 })
  await expect(name).toHaveValue(siteManager.name)
})

test('a project contract is written in the console, confirmed by name and signed at the provider', async ({ openAs, backend, page }) => {
  test.slow()
  const { testing } = backend.demo.contracts
  const [gu, wang] = await meet(backend, openAs, testing, '顾明远', '王启明')
  const content = '<p>检测范围以附件为准</p><img src="x" onerror="document.title = 1">'
  await playOnDevPage(page, '网页端合约编辑', testing.name, '保存合同内容', { 合同正文: content })
  await expect(wang.getByText('检测范围以附件为准')).toBeVisible()
  expect(await wang.title()).not.toBe('1')

  await startConfirmation(gu, wang)
  await confirmWithName(wang, '')
  await expect(wang.getByText('请填写真实姓名')).toBeVisible()
  await wang.getByPlaceholder('请输入您的真实姓名').fill('王启明')
  await tap(wang, '提交')
  await expect(wang.getByText('等待对方确认')).toBeVisible()
  await confirm(gu)
  await tap(gu, '确定')
  await expect(gu.getByPlaceholder('请输入您的真实姓名')).toHaveValue('顾明远')
  await tap(gu, '提交')
  await expect(wang.getByText('各方已确认，等待甲方发起提签')).toBeVisible()

  await tap(gu, '提签')
  await tap(gu, '确认提签')
  await tap(gu, '去签章')
  await expect(gu.getByText('已提签，等待签章服务商处理结果')).toBeVisible()
  // Safari opens a window only as part of a tap, so the attempt is what counts here.
  const attempt = gu.evaluate(() => new Promise((resolve) => {
    const { open } = window
    window.open = (url) => {
      window.open = open
      resolve(url)
      return null
    }
  }))
  await playOnDevPage(page, '电子签章服务商', testing.name, '受理')
  expect(await attempt).toMatch(/^http/)

  for (const [phone, name] of [[gu, '顾明远'], [wang, '王启明']] as const) {
    await expect(phone.getByText('等待各签约方完成电子签章')).toBeVisible()
    const [provider] = await Promise.all([phone.context().waitForEvent('page'), phone.locator('footer').getByRole('button', { name: '去签章' }).click()])
    await expect(provider.getByText(`签署人：${name}`)).toBeVisible()
    await tap(provider, '确认签章')
    await expect(provider.getByText('签章完成')).toBeVisible()
    await provider.close()
  }
  for (const phone of [gu, wang]) await expect(phone.getByText('项目合约已签署成功')).toBeVisible()
})

test('a refused position is dissolved before its initiator\'s eyes', async ({ openAs, backend }) => {
  const [wang] = await meet(backend, openAs, backend.demo.contracts.consultant, '王启明')
  // A contract that is opened from the list of chats makes its space the current one, and he returns there in the end.
  await expect.poll(() => wang.evaluate(() => localStorage.getItem('current-space-data'))).toContain('恒岳电气')
  await restart(wang)
  await untilPresent(backend, backend.demo.contracts.consultant.id, 1)
  const gu = await openAs('顾明远', 'pages/system-message/system-message')
  await gu.getByText('邀请消息').click()
  await gu.getByRole('article').filter({ hasText: '储能技术顾问岗位合约' }).getByRole('button', { name: '拒绝' }).click()
  await expect(wang.getByText('合约已解散!')).toBeVisible()
  await tap(wang, '知道了')
  await expect(wang.getByRole('heading', { name: '恒岳电气' })).toBeVisible()
})

test('a signed contract is amended and signed a second time', async ({ openAs, backend }) => {
  test.slow()
  const { branch } = backend.demo.contracts
  const [gu, zhou] = await meet(backend, openAs, branch, '顾明远', '周雅宁')
  await tap(gu, '更多')
  await tap(gu, '改约')
  await zhou.getByRole('tab', { name: '沟通视图' }).click()
  await tap(zhou, '未操作')
  await zhou.mouse.click(10, 700)
  await expect(zhou.getByText('是否同意修改并签署新版合约？')).toBeHidden()
  await tap(zhou, '未操作')
  await tap(zhou, '同意')
  for (const phone of [gu, zhou]) {
    await expect(phone.getByText('改约申请已通过').last()).toBeVisible()
    await expect(phone.getByText('未操作')).toHaveCount(0)
  }

  await gu.getByRole('tab', { name: '合同视图' }).click()
  await moduleOf(gu, '合约文本').getByRole('button', { name: '编辑' }).click()
  await gu.getByPlaceholder('请输入内容').fill('第一条 新版')
  await tap(gu, '确定')

  await zhou.getByRole('tab', { name: '合同视图' }).click()
  for (const phone of [gu, zhou]) await phone.getByRole('tab', { name: '发展会员' }).click()
  await gu.getByRole('region', { name: '发展会员' }).getByRole('button', { name: '阶段操作' }).click()
  await gu.getByRole('menuitem', { name: '删除该合约阶段' }).click()
  await zhou.getByRole('button', { name: '撤销删除' }).first().click()
  await expect(gu.getByRole('button', { name: '撤销删除' })).toHaveCount(0)
  await tap(gu, '举办会员招募推介会的操作')
  await gu.getByRole('menuitem', { name: '删除', exact: true }).click()

  await startConfirmation(gu, zhou)
  await expect(zhou.getByRole('button', { name: '返回修改' })).toBeVisible()
  await expect(zhou.getByText('已删')).toBeVisible()
  await expect(zhou.getByRole('button', { name: '撤销删除' })).toHaveCount(0)
  await expect(moduleOf(zhou, '合约文本')).toContainText('第一条 新版')
  for (const phone of [gu, zhou]) await confirm(phone).then(() => signWithPassword(phone))

  for (const phone of [gu, zhou]) await expect(phone.getByText('组织合约已签署成功')).toBeVisible()

  await tap(zhou, '返回签约沟通频道')
  await zhou.getByRole('tab', { name: '合同视图' }).click()
  await tap(zhou, '历史版本')
  for (const [index, text] of ['第一条 新版', '上海分会是'].entries()) {
    await zhou.getByRole('button', { name: '签订日期' }).nth(index).click()
    await expect(zhou.getByText('组织合约详情')).toBeVisible()
    await expect(moduleOf(zhou, '合约文本')).toContainText(text)
    await tap(zhou, '返回')
  }
  await tap(zhou, '返回')
  await expect(moduleOf(zhou, '合约文本')).toContainText('第一条 新版')
})

test('an organisation\'s position waits for both signers of party B', async ({ openAs, backend }) => {
  test.slow()
  const query = { id: backend.demo.contracts.trainer.id }
  const open = (name: string) => openAs(name, 'pages/contract-view/contract-view', query)
  const [gu, lin, wang] = [await open('顾明远'), await open('林嘉树'), await open('王启明')]
  await untilPresent(backend, query.id, 3)

  await tap(lin, '去确认')
  await signWithPassword(lin)
  await expect(lin.getByText('等待我方其他成员签名')).toBeVisible()
  await tap(wang, '去确认')
  await signWithPassword(wang)
  for (const phone of [lin, wang]) await expect(phone.getByText('等待对方签名')).toBeVisible()
  await confirm(gu)
  await signWithPassword(gu)
  for (const phone of [gu, lin, wang]) await expect(phone.getByText('组织岗位合约已签署成功')).toBeVisible()

  // The authorised person is a stranger to the organisation, and goes to his own enterprise.
  for (const [phone, space] of [[lin, '上海分会'], [wang, '恒岳电气']] as const) {
    await tap(phone, '返回数字空间')
    await expect(phone.getByRole('heading', { name: space }).first()).toBeVisible()
  }
})
