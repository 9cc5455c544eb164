import type { Page } from '@playwright/test'
import { sendNotice } from '../../backend/notices/notices'
import { approvalsOf } from '../../backend/payments/orders'
import { PAYMENT_PROVIDER } from '../../backend/payments/provider'
import { raiseOrder } from '../../backend/payments/raising'
import { leave } from '../../backend/spaces/memberships'
import { Spaces } from '../../backend/spaces/spaces'
import { getPaymentInfo, startPayment } from '../../src/api/cashier'
import { PayMode } from '../../src/api/payOrder'
import { Role } from '../../src/api/space'
import { playOnDevPage, setInFront } from '../actions'
import { shown } from '../finding'
import { addressOf, expect, restart, test, untilAnswered } from '../world'

const tap = (phone: Page, name: string | RegExp) => phone.getByRole('button', { name, exact: true }).tap()
const cardOf = (phone: Page, title: string) => phone.getByRole('article', { name: title })
const tapOnCard = (phone: Page, title: string, name: string) => cardOf(phone, title).getByRole('button', { name, exact: true }).tap()
const confirm = (phone: Page, question: string) => phone.getByRole('dialog').filter({ hasText: question }).getByRole('button', { name: '确定' }).tap()

const handleTodo = (phone: Page, words: RegExp) => phone.getByRole('article').filter({ hasText: words }).getByRole('button', { name: '前往处理' }).tap()

test('an order goes from the contract through approval and payment to a refund', async ({ backend: { demo }, openAs, page: desk }) => {
  test.slow()
  const contract = ['pages/contract-view/contract-view', { id: demo.contracts.purchase.id }] as const
  const lin = await openAs('林嘉树', ...contract)
  await tap(lin, '合同付款申请')
  await lin.getByLabel('申请标题').fill('安装款')
  await lin.getByLabel('付款金额（元）').fill('038600')
  await lin.getByLabel('付款金额（角分）').fill('5')
  await tap(lin, '预览合同付款申请单')
  await expect(shown(lin, '请选择付款模式')).toBeVisible()
  await lin.getByRole('radio', { name: '先付后清' }).tap()
  await tap(lin, '点击设置截止日期')
  await confirm(lin, '选择日期')
  await lin.getByRole('tab', { name: '关联项目阶段' }).tap()
  await lin.getByRole('radio', { name: '到货与安装' }).tap()
  await tap(lin, '预览合同付款申请单')
  await expect(shown(lin, '38,600.50')).toBeVisible()
  await expect(lin.getByRole('button', { name: /请确认收款单信息/ })).toBeDisabled()
  await tap(lin, '提交至付款方')
  await expect(shown(lin, '收款单已发送')).toBeVisible()

  const gu = await openAs('顾明远', ...contract)
  await tap(gu, /个未付款/)
  await expect(cardOf(gu, '安装款')).toBeVisible()
  await tap(gu, '回到企业数字空间')
  await tapOnCard(gu, '安装款', '发起付款')
  await gu.getByRole('switch', { name: '付款审批' }).tap()
  await tap(gu, '添加审批人')
  await gu.getByRole('checkbox', { name: '周雅宁' }).tap()
  await confirm(gu, '添加审批人')
  await tap(gu, '提交')
  await expect(cardOf(gu, '安装款')).toContainText('审批中')

  const zhou = await openAs('周雅宁', 'pages/backlog/backlog')
  await handleTodo(zhou, /安装款.*等待您审批/)
  await tap(zhou, '审批')
  await confirm(zhou, '审批付款单')
  await expect(shown(zhou, '请选择通过或驳回')).toBeVisible()
  await zhou.getByRole('radio', { name: '通过' }).tap()
  await confirm(zhou, '审批付款单')
  await expect(shown(zhou, '已通过')).toBeVisible()

  await expect(cardOf(gu, '安装款').getByRole('button', { name: '去支付' })).toBeVisible()
  await gu.goto(addressOf('pages/backlog/backlog'))
  await handleTodo(gu, /安装款.*等待您支付/)
  await tap(gu, '去支付')
  await gu.getByRole('radio', { name: '支付宝支付' }).tap()
  const [wallet] = await Promise.all([gu.context().waitForEvent('page'), tap(gu, '确认付款')])
  // Another payment would end the first one.
  await tap(gu, '确认付款')
  await tap(wallet, '确认支付')
  await expect(wallet.getByRole('status')).toContainText('支付成功')
  await wallet.close()
  await expect(gu.getByRole('status').filter({ hasText: '支付成功' })).toBeVisible()
  await tap(gu, '完成')
  await tap(gu, '发起退款')
  await gu.getByLabel('请输入退款申请的理由').fill('安装改由甲方自行完成')
  await confirm(gu, '双方达成一致')
  await expect(gu.getByRole('button', { name: '查看退款单' })).toBeVisible()

  const wang = await openAs('王启明', 'pages/backlog/backlog')
  await handleTodo(wang, /安装款.*申请退款/)
  await tap(wang, '确定退款')
  await confirm(wang, '您不是本合同频道签约代表或成员')
  await confirm(wang, '原路返回')

  await tap(gu, '查看退款单')
  await expect(gu.getByRole('region', { name: '退款信息' })).toContainText('退款中')
  await playOnDevPage(desk, PAYMENT_PROVIDER, '安装款', '退款成功')
  await expect(gu.getByRole('region', { name: '退款信息' })).toContainText('退款成功')
})

test('a second tap on 确认付款 asks how the payment stands, and begins no other in WeChat', async ({ backend: { api, demo }, openAs }) => {
  const phone = await openAs('顾明远', 'pages/pay/cashier', { id: demo.payments.toPay.id })
  let openings = 0
  await phone.exposeFunction('openWechat', () => { openings++ })
  await phone.addInitScript(() => {
    const plugin = { isInstalled: () => ({ installed: true }), openMiniProgram: () => (window as unknown as { openWechat: () => Promise<void> }).openWechat() }
    Object.assign(window, { Capacitor: { isNativePlatform: () => false, Plugins: { CapacitorWechat: plugin } } })
  })
  await restart(phone)
  await phone.getByRole('radio', { name: '微信支付' }).tap()

  // A notice lets the page load its order again, and that answer comes only after he was handed over.
  let release: (() => void) | undefined
  await phone.route(`**${getPaymentInfo.address}`, async (route) => {
    await new Promise<void>((resolve) => { release = resolve })
    await route.continue()
  }, { times: 1 })
  sendNotice(api, { userId: demo.users.gu.id, templateType: 'XTXX', title: '系统维护', content: '' })
  await expect.poll(() => !!release).toBe(true)
  await tap(phone, '确认付款')
  await expect.poll(() => openings).toBe(1)
  release!()
  await untilAnswered(phone)

  await Promise.all([phone.waitForResponse(`**${getPaymentInfo.address}`), tap(phone, '确认付款')])
  expect(openings).toBe(1)
})

test('whoever has put the phone away until Alipay answers can\'t begin a second payment before the order has loaded', async ({ backend: { demo }, openAs }) => {
  const phone = await openAs('顾明远', 'pages/pay/cashier', { id: demo.payments.toPay.id })
  await phone.getByRole('radio', { name: '支付宝支付' }).tap()
  let begin: (() => void) | undefined
  await phone.route(`**${startPayment.address}`, async (route) => {
    await new Promise<void>((resolve) => { begin = resolve })
    await route.continue()
  })
  await tap(phone, '确认付款')
  await expect.poll(() => !!begin).toBe(true)
  await setInFront(phone, false)
  await Promise.all([phone.waitForResponse(`**${getPaymentInfo.address}`), setInFront(phone, true)])

  // The order loads anew after the payment has begun, and that answer doesn't come.
  await phone.route(`**${getPaymentInfo.address}`, () => {})
  await Promise.all([phone.waitForRequest(`**${getPaymentInfo.address}`), begin!()])
  await tap(phone, '确认付款')
  await expect(shown(phone, '正在获取支付信息')).toBeVisible()
})

test('a rejected order is sent again with its approvers in the dragged order', async ({ backend: { api, demo }, openAs }) => {
  const { payments: { rejected }, spaces: { qiming }, users } = demo
  // The enterprise knows him by his real name.
  users.gu.nickName = '山野'
  const phone = await openAs('周雅宁', 'pages/pay/order-details/order-details', { id: rejected.id, type: 1, spaceId: qiming.space.id })
  await tap(phone, '发起付款')
  await confirm(phone, '是否要发起付款操作')

  const approvers = phone.getByRole('region', { name: '付款审批' }).getByRole('listitem')
  await approvers.first().hover()
  const { x, y, width, height } = (await approvers.first().boundingBox())!
  const dragBy = (pixels: number) => phone.mouse.move(Math.round(x + width / 2) + pixels, y + height / 2)
  await dragBy(0)
  await phone.mouse.down()
  await dragBy(39)
  await expect(approvers).toHaveText([/顾明远/, /周雅宁/])
  await dragBy(41)
  await phone.mouse.up()
  await expect(approvers).toHaveText([/周雅宁/, /顾明远/])

  await tap(phone, '提交')
  await tap(phone, '审批记录')
  await expect(phone.getByRole('article')).toHaveText([/审批中/, /请补充接口联调记录/])
  expect(approvalsOf(api, rejected).at(-1)!.steps.map(({ userId }) => userId)).toEqual([users.zhou.id, users.gu.id])
})

test('an order that is sent again brings along only the approvers who still may approve', async ({ backend: { api, demo }, openAs }) => {
  const { payments: { rejected }, spaces: { qiming }, users } = demo
  leave(api, new Spaces(api).memberAt(users.zhou.id, qiming.node.id)!, users.gu.id)
  const phone = await openAs('顾明远', 'pages/pay/payment-application/payment-application', { id: rejected.id, spaceId: qiming.space.id })
  await expect(phone.getByRole('switch', { name: '付款审批' })).toBeChecked()
  await expect(phone.getByRole('region', { name: '付款审批' }).getByRole('listitem')).toHaveText([/顾明远/])
})

test('the payer\'s orders and their count follow a new order', async ({ backend: { api, demo }, openAs }) => {
  const contractId = demo.contracts.purchase.id
  const phone = await openAs('顾明远', 'pages/contract-view/contract-view', { id: contractId })
  const unpaid = phone.getByRole('button', { name: /个未付款/ })
  const before = Number((await unpaid.innerText()).match(/\d+/))
  await unpaid.tap()
  await expect(cardOf(phone, '电池舱预付款')).toBeVisible()
  raiseOrder(api, demo.users.lin, { contractId, title: '备件款', fen: 100, payMode: PayMode.SETTLE_AT_ONCE, dueDate: '2099-01-01', remark: '' })
  await expect(cardOf(phone, '备件款')).toBeVisible()
  await expect(unpaid).toContainText(`有${before + 1}个未付款`)
})

test('a right that was taken away is noticed at the next tap', async ({ backend: { api, demo }, openAs }) => {
  const { users, spaces: { qiming } } = demo
  const phone = await openAs('顾明远', 'pages/contract-view/contract-view', { id: demo.contracts.purchase.id })
  await tap(phone, /个未付款/)
  await expect(cardOf(phone, '电池舱预付款')).toBeVisible()
  await tap(phone, '回到企业数字空间')
  await expect(phone.getByRole('button', { name: '确定结算' })).toBeVisible()

  new Spaces(api).memberAt(users.gu.id, qiming.node.id)!.role = Role.USER
  await tap(phone, '确定结算')
  await expect(shown(phone, '你在付款单中的状态被收回')).toBeVisible()
})
