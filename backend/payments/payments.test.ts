/*
 * Drives payment orders through a running backend as its users would: the receiving side raises an
 * order, the paying side applies for payment, perhaps approves it and pays, and then the order is
 * settled or refunded. Calls go through the client's own functions under a user's name. What the
 * provider or the clock would do is played with `playStandIn` or by posting to the payment page.
 * Some checks look straight into the stored rows instead.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { getPaymentAttempts, getPaymentInfo, startPayment, type PayParams } from '@/api/cashier'
import { createPayOrder, getContractPayAmount, getContractPayOrders, getPayStages, type PayApplication } from '@/api/contractPayment'
import { PayType } from '@/api/merchantBusiness'
import { applyForPayment, ApprovalAction, ApprovalTab, decideApproval, findApprovals, getApprovalDetail, getApprovalSheets } from '@/api/payApproval'
import { ApprovalStatus, findPayOrders, getPayOrder, getRevenueOrder, OrderStatus, PayMode, PayOrderTab, PayStatus } from '@/api/payOrder'
import { refusePayOrder, settlePayOrder } from '@/api/payOrder'
import { confirmRefundOrder, createRefundOrder, getRefundAsPayee, RefundStatus, rejectRefundOrder } from '@/api/refund'
import { formatDate } from '@/common/date'
import { findTodos } from '../notices/todos.ts'
import { startServer, type Backend } from '../server.ts'
import { leave } from '../spaces/memberships.ts'
import { Spaces } from '../spaces/spaces.ts'
import { callAs, playStandIn, withRequestId, type Caller } from '../testing.ts'
import { refundsOf } from './orders.ts'
import { PAYMENT_PROVIDER } from './provider.ts'
import type { Order } from './records.ts'

const { AGREE, REJECT } = ApprovalAction

let backend: Backend
/**
 * `gu` and `zhou` act for the paying enterprise, `lin` and `wang` for the receiving one. `lin` may
 * raise orders as signing agent but may not read payments, so `wang` does that and answers
 * refunds.
 */
let gu: Caller, zhou: Caller, lin: Caller, wang: Caller
// Tests pay, refund and rename demo data, so each one needs a backend of its own. Port 0 lets the
// system pick a free port.
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  ;[gu, zhou, lin, wang] = await Promise.all([callAs(backend, '顾明远'), callAs(backend, '周雅宁'), callAs(backend, '林嘉树'), callAs(backend, '王启明')])
})
afterEach(() => backend.close())

/**
 * Raises a valid order unless `more` spoils it. In floating point 0.29 * 100 is
 * 28.999999999999996, so an amount that was cut instead of rounded would lose a fen. An hour from
 * now is today or tomorrow, so the due date is not in the past.
 */
const raise = (more: Partial<PayApplication> = {}, caller = lin) => caller(createPayOrder, {
  contractId: backend.demo.contracts.purchase.id,
  orderTitle: '备件款',
  payAmount: 0.29,
  payMode: PayMode.SETTLE_LATER,
  orderExpireDate: formatDate(Date.now() + 3600_000),
  remark: '',
  ...more,
})
/**
 * `orderId` takes the order's number here, not its row id. The default caller fits orders that
 * `gu` applied for without naming another payer.
 */
const payByAlipay = (orderId: string, caller = gu) => caller(startPayment, { orderId, transType: PayType.ALIPAY } as PayParams)
/**
 * `inject` hands the request to the server without a network connection, so just the path of the
 * address is needed.
 */
const finishOnPage = (address: string) => backend.server.inject({ method: 'POST', url: new URL(address).pathname, payload: { result: 'paid' } })
const lastRefundId = (order: Order) => refundsOf(backend.api, order).at(-1)!.id
/**
 * Tells who still has to act on an order or a refund, as user key and to-do code, such as 'gu
 * SPFKSQ'. An empty list means that nobody is being asked.
 */
const todosAbout = (id: number) => Object.entries(backend.demo.users).flatMap(([name, user]) =>
  findTodos(backend.api, { userId: user.id, isOpen: true }).filter(({ contentData }) => (contentData as { id?: number })?.id === id).map(({ code }) => `${name} ${code}`))

test('each step is refused in every state but its own, and to the other side', async () => {
  // Each row names the demo orders whose state fits the step. 'toPay' and 'paying' go together
  // because an order stays payable while an attempt is running.
  const steps: [open: string[], take: (caller: Caller, order: Order) => Promise<unknown>][] = [
    [['overdue', 'rejected'], (caller, { id }) => caller(refusePayOrder, { id, rejectedPayReasons: '不付' })],
    [['overdue', 'rejected'], (caller, { id }) => caller(applyForPayment, { id })],
    [['inApproval'], (caller, { id }) => caller(decideApproval, { id, action: AGREE, comments: '' })],
    [['toPay', 'paying'], (caller, { number }) => payByAlipay(number, caller)],
    [['paid'], (caller, { number }) => caller(settlePayOrder, { payOrderNo: number })],
    [['paid'], (caller, { number }) => caller(createRefundOrder, { payOrderNo: number, refundApplyReasons: '退' })],
  ]
  const before = JSON.stringify(backend.demo.payments)
  for (const [open, take] of steps) {
    for (const [name, order] of Object.entries(backend.demo.payments)) {
      // `mustBeAble` checks the right before the state. So `wang`, without rights on the paying
      // side, fails even where the state fits, while `gu`, who has them, gets as far as the state
      // check and fails there.
      if (open.includes(name)) await expect(take(wang, order), name).rejects.toThrow('权限')
      else await expect(take(gu, order), name).rejects.toThrow('无法')
    }
  }
  expect(JSON.stringify(backend.demo.payments)).toBe(before)
})

test('an application is checked against the contract, and its preview writes nothing', async () => {
  const { id } = backend.demo.contracts.purchase
  const stages = await lin(getPayStages, { id })
  expect(stages.map(({ related }) => related), 'the refused order has freed the last stage').toEqual([true, false, false])
  // Each row spoils one field of a valid application. 1,883,679.51 is a single fen over the open
  // balance; the exact balance passes in the preview below.
  const faults: [Partial<PayApplication>, string][] = [
    [{ payAmount: '0.00' }, '大于0'],
    [{ payAmount: 1_883_679.51 }, '可申请余额 ¥1,883,679.50'],
    [{ orderTitle: 'A&payParams=1' }, '标题仅支持'],
    [{ orderExpireDate: '2020-01-01' }, '早于今天'],
    [{ stageId: stages[0]!.stageId }, '已关联'],
  ]
  for (const [fields, message] of faults) await expect(raise(fields)).rejects.toThrow(message)
  await expect(raise({}, gu)).rejects.toThrow('仅收款方签约代表')

  const orders = await lin(getContractPayOrders, { id })
  expect(await raise({ payAmount: '1883679.50', preview: true })).toMatchObject({ payAmount: 1_883_679.5, contractPaidAmount: 1_158_000 })
  expect(await lin(getContractPayOrders, { id })).toEqual(orders)
})

test('approvers decide in turn, and a rejected order is sent again with a record of its own', async () => {
  const { users, spaces: { qiming } } = backend.demo
  const { id, payOrderNo } = await raise()
  // The order of `userIds` is the order of turns: first `zhou`, then `gu`. `zhou` is also the one
  // who is to pay.
  const apply = () => gu(applyForPayment, { id, userIds: [users.zhou.id, users.gu.id], payUserId: users.zhou.id })
  await expect(gu(applyForPayment, { id, userIds: [users.chen.id] })).rejects.toThrow('没有审批权限')
  await expect(gu(applyForPayment, { id, payUserId: users.wang.id })).rejects.toThrow('没有付款权限')

  await apply()
  // `gu` comes second in the chain, and passing the first approver's id does not lend the turn.
  await expect(gu(decideApproval, { id, action: AGREE, comments: '', userId: users.zhou.id })).rejects.toThrow('不是由您审批')
  await expect(zhou(decideApproval, { id, action: REJECT, comments: '  ' })).rejects.toThrow('审批意见')
  await zhou(decideApproval, { id, action: REJECT, comments: '缺发票' })
  // A rejection puts the order back to RAISED, from where it can be applied for again, and keeps
  // the reason and the approvers.
  expect(await gu(getPayOrder, { id })).toMatchObject({ orderStatus: OrderStatus.RAISED, rejectedReasons: '缺发票', approvers: { length: 2 } })
  expect(todosAbout(id)).toEqual([])

  await apply()
  await zhou(decideApproval, { id, action: AGREE, comments: '' })
  expect(todosAbout(id)).toEqual(['gu SPFKSQ'])
  const myTurn = { entId: qiming.node.id, spaceId: qiming.space.id, current: 1, queryType: ApprovalTab.MY_TURN, search: payOrderNo }
  expect([(await gu(findApprovals, myTurn)).totalCount, (await zhou(findApprovals, myTurn)).totalCount]).toEqual([1, 0])

  await gu(decideApproval, { id, action: AGREE, comments: '' })
  expect(todosAbout(id)).toEqual(['zhou PAYQR'])
  expect((await gu(getApprovalSheets, { payOrderNo })).map(({ status }) => status)).toEqual([ApprovalStatus.APPROVED, ApprovalStatus.REJECTED])
  // `gu` has the right to pay and approved the order, but the application names `zhou`.
  await expect(gu(getPaymentInfo, { id })).rejects.toThrow('仅指定的付款人')
})

test('an order that was rejected and then sent without approval keeps its approval', async () => {
  const { rejected: { id, number } } = backend.demo.payments
  // Without approvers the order goes straight to payment, and without a named payer the applicant,
  // `zhou`, becomes the payer.
  await zhou(applyForPayment, { id })
  await payByAlipay(number, zhou).then(({ info }) => finishOnPage(info))

  // The new application has no approval of its own, so views that looked just at
  // `application.approvalId` would lose the earlier rejection.
  const lastApproval = { approvalStatus: ApprovalStatus.REJECTED, approvalNo: expect.any(String), rejectedReasons: '请补充接口联调记录', orderStatus: OrderStatus.PAID }
  expect(await gu(getPayOrder, { id })).toMatchObject({ ...lastApproval, payUserRealName: '周雅宁' })
  expect(await gu(getApprovalDetail, { id })).toMatchObject({ ...lastApproval, payUserRealName: '周雅宁' })
})

test('an order without a payer is everybody\'s who may apply for it, but not among the payments of the hub', async () => {
  const { spaces: { qiming }, users } = backend.demo
  const { payOrderNo } = await raise()
  const list = { entId: qiming.node.id, spaceId: qiming.space.id, current: 1, pageSize: 50, queryType: PayOrderTab.UNPAID }
  // An absent `search` differs from an empty one: with '' the order without a payer is listed,
  // without the field it is left out.
  const isListed = (caller: Caller, payUserId: number, search?: string) =>
    caller(findPayOrders, { ...list, payUserId, search }).then(({ data }) => data!.some(order => order.payOrderNo === payOrderNo))
  expect([await isListed(gu, users.gu.id, ''), await isListed(zhou, users.zhou.id, ''), await isListed(gu, users.gu.id)]).toEqual([true, true, false])
})

test('an order is named after the signed contract, not as an amendment proposes', async () => {
  const { purchase } = backend.demo.contracts
  const { name } = purchase
  purchase.name = '改名的合同'
  const { id } = await raise()
  expect((await gu(getPayOrder, { id })).contName).toBe(name)
  const told = backend.api.world.table('notices').all().at(-1)!
  expect(told.content).toContain(`「${name}」的备件款`)
})

test('only the newest attempt can bring the money, and the contract counts it to the fen', async () => {
  const { id, payOrderNo, contractId } = await raise()
  await gu(applyForPayment, { id })
  await payByAlipay(payOrderNo)
  // Ends the first attempt by time. The next one ends by being replaced, so both ways to lapse are
  // covered.
  playStandIn(backend, '到期事项', '备件款', '立即到期')
  // The array awaits its calls in turn, so the second start finds the first attempt still running
  // and makes it lapse. Paying on the replaced page then changes nothing.
  const [replaced, newest] = [await payByAlipay(payOrderNo), await payByAlipay(payOrderNo)]
  expect((await finishOnPage(replaced.info)).body).toContain('已超时')
  expect((await finishOnPage(newest.info)).body).toContain('支付成功')

  expect((await wang(getPaymentAttempts, { payOrderNo })).map(({ payStatus }) => payStatus)).toEqual([PayStatus.PAID, PayStatus.LAPSED, PayStatus.LAPSED])
  expect(await gu(getContractPayAmount, { id: contractId })).toMatchObject({ contractPaidAmount: 1_158_000.29, contractNotPaidAmount: 2_701_999.71 })
  expect(todosAbout(id)).toEqual([])

  // Settling asks for the right to pay, not for being the payer, so `zhou` can settle what `gu`
  // paid. The order is then SETTLING until the provider's desk completes it.
  await zhou(settlePayOrder, { payOrderNo })
  playStandIn(backend, PAYMENT_PROVIDER, '备件款', '完成结算')
  expect(await wang(getRevenueOrder, { id })).toMatchObject({ settlementStatus: OrderStatus.SETTLED, settlementTime: expect.any(String) })
})

test('a refund is answered once by the receiving side, and again only after a failure', async () => {
  const { paid } = backend.demo.payments
  const ask = () => gu(createRefundOrder, { payOrderNo: paid.number, refundApplyReasons: '订单取消' }).then(() => lastRefundId(paid))
  const first = await ask()
  expect(todosAbout(first)).toEqual(['wang PAYTK'])
  await expect(gu(confirmRefundOrder, { id: first })).rejects.toThrow('权限')
  // The `approvalUserId` sent along has no effect: the answer is recorded under the caller, as the
  // next check shows.
  await wang(rejectRefundOrder, { id: first, approvalReasons: '已排产', approvalUserId: backend.demo.users.gu.id })
  expect(await wang(getRefundAsPayee, { id: first })).toMatchObject({ approvalUserRealName: '王启明', orderStatus: OrderStatus.PAID })

  const id = await ask()
  // The second request has made the order answerable again, so it is the first refund's own status
  // that refuses this call.
  await expect(wang(confirmRefundOrder, { id: first })).rejects.toThrow('已处理')
  await wang(confirmRefundOrder, { id })
  await expect(wang(rejectRefundOrder, { id, approvalReasons: '反悔' })).rejects.toThrow('已处理')
  // After a failure the order stays REFUNDING and the refund awaits an answer again, so the same
  // refund can be confirmed once more.
  playStandIn(backend, PAYMENT_PROVIDER, paid.title, '退款失败')
  await wang(confirmRefundOrder, { id })
  playStandIn(backend, PAYMENT_PROVIDER, paid.title, '退款成功')

  await expect(wang(confirmRefundOrder, { id })).rejects.toThrow('已退款')
  expect((await wang(getRefundAsPayee, { id })).refundStatus).toBe(RefundStatus.DONE)
  expect((await gu(getContractPayAmount, { id: paid.contractId })).contractPaidAmount).toBe(0)
})

test('each side reads only its own view of an order', async () => {
  const { payments: { inApproval: { id }, refundAsked }, spaces: { qiming }, users } = backend.demo
  const list = { entId: qiming.node.id, spaceId: qiming.space.id, current: 1, queryType: PayOrderTab.ALL }
  // These are functions so that each call starts within its own expectation. `lin` is refused too:
  // being on the receiving side is not enough without the finance right.
  const trespasses = [
    () => wang(getPayOrder, { id }),
    () => wang(getApprovalDetail, { id }),
    () => wang(findPayOrders, { ...list, payUserId: users.wang.id }),
    () => gu(getRevenueOrder, { id }),
    () => gu(getRefundAsPayee, { id: lastRefundId(refundAsked) }),
    () => lin(getPaymentAttempts, { payOrderNo: refundAsked.number }),
  ]
  for (const trespass of trespasses) await expect(trespass()).rejects.toThrow('权限')
  expect(await wang(getRevenueOrder, { id })).not.toHaveProperty('approvers')
})

test('an order comes back when the one person who could move it has left', async () => {
  const { api, demo: { users, spaces } } = backend
  const [toApprove, toPay] = [await raise(), await raise()]
  await gu(applyForPayment, { id: toApprove.id, userIds: [users.zhou.id, users.gu.id] })
  await gu(applyForPayment, { id: toPay.id, payUserId: users.zhou.id })
  leave(api, new Spaces(api).memberAt(users.zhou.id, spaces.qiming.node.id)!, users.gu.id)

  expect(await gu(getPayOrder, { id: toApprove.id }), 'its approvers come along').toMatchObject({ approvers: [{ userId: users.zhou.id }, { userId: users.gu.id }] })
  for (const { id } of [toApprove, toPay]) {
    expect(todosAbout(id)).toEqual([])
    // Applying works from RAISED alone, so its success shows that the order came back.
    await gu(applyForPayment, { id })
  }
})

test('an application that is sent again under its request id raises no second order, and a new one like it does', async () => {
  // Wraps a caller so that its calls carry a fixed request id, and `raise` can take it like any
  // other caller.
  const under = (requestId: string, caller = lin): Caller => (call, ...input) => caller(withRequestId(call, requestId), ...input)
  const { id } = await raise({}, under('a'))
  expect((await raise({}, under('a'))).id).toBe(id)
  expect((await raise({}, under('b'))).id).not.toBe(id)
  await expect(raise({}, under('a', wang))).rejects.toThrow()
})
