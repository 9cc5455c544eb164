/*
 * Takes a payment order under the signed contract from the request through approval and payment to
 * its refund. wang asks for the money and confirms the refund, gu approves and pays, and the desk
 * plays the provider's word on the refund. The phones mostly reach the next step through a notice
 * about ORDER, which is why gu goes back to NOTICES between steps. The order's state in the back
 * end links the functions, so they run in the order in which they stand.
 */
import { PAYMENT_PROVIDER } from '../../backend/payments/provider'
import { getPaymentInfo, startPayment } from '../../src/api/cashier'
import { createPayOrder } from '../../src/api/contractPayment'
import { applyForPayment, decideApproval, getApprovalDetail } from '../../src/api/payApproval'
import { getPayOrder } from '../../src/api/payOrder'
import { confirmRefundOrder, createRefundOrder, getRefundAsPayee } from '../../src/api/refund'
import { playOnDevPage } from '../actions'
import { expect } from '../world'
import { showContract } from './contract'
import { backTo, button, dialog, field, finishReading, followNotice, shown, tap, watchNotices } from './phone'
import { CONTRACT, ORDER, PROJECT, type Road } from './road'

const NOTICES = 'pages/system-message/system-message'

export async function raiseOrder({ gu, wang, write, read, listen }: Road): Promise<void> {
  await backTo(wang, 'pages/home/index')
  await tap(wang, '数字空间')
  await wang.getByRole('tab', { name: '项目' }).tap()
  await shown(wang, PROJECT).tap()
  // Only the beginning is fixed, since the button's name may go on after the contract's title.
  await tap(wang, new RegExp(`^${CONTRACT}`))
  await showContract(wang)

  await tap(wang, '合同付款申请')
  await field(wang, '申请标题').fill(ORDER)
  await field(wang, '付款金额（元）').fill('25000')
  await wang.getByRole('radio', { name: '先付后清' }).tap()
  await tap(wang, '点击设置截止日期', '确定')
  // The preview sends createPayOrder too, so the same call is a read here and a write below.
  await read(wang, [createPayOrder], () => tap(wang, '预览合同付款申请单'))
  await expect(dialog(wang, '合同付款单')).toContainText('25,000')
  await finishReading(wang, '提交至付款方')
  // No locator marks the success. The two checks for closed dialogs below do that, and typed makes
  // sure that a failure leaves title and amount in place.
  await listen(gu, () => write(wang, {
    call: createPayOrder,
    send: () => tap(wang, '提交至付款方'),
    typed: [[field(wang, '申请标题'), ORDER], [field(wang, '付款金额（元）'), '25000']],
  }))
  await expect(dialog(wang, '申请标题')).toBeHidden()
  await expect(dialog(wang, '合同付款单')).toBeHidden()
  await watchNotices(wang)
}

export async function approveOrder({ gu, write, read }: Road): Promise<void> {
  await read(gu, [getPayOrder], () => followNotice(gu, '合同付款申请', ORDER))
  await tap(gu, '发起付款')
  await gu.getByRole('switch', { name: '付款审批' }).tap()
  await tap(gu, '添加审批人')
  await gu.getByRole('checkbox', { name: '顾明远' }).tap()
  await tap(gu, '确定')
  // 审批记录 comes with the answer, while 审批中 shows on the page that catches up after a lost one, so
  // the two locators differ.
  await write(gu, {
    call: applyForPayment,
    send: () => tap(gu, '提交'),
    success: button(gu, '审批记录'),
    caughtUp: button(gu, '审批中'),
  })
  await backTo(gu, NOTICES)

  // gu was chosen as approver above, so the request comes back to the same phone.
  await read(gu, [getApprovalDetail], () => followNotice(gu, '付款待审批', ORDER))
  await tap(gu, '审批')
  await gu.getByRole('radio', { name: '通过' }).tap()
  const opinion = field(gu, '请输入审批意见')
  await opinion.fill('货已验收')
  await write(gu, {
    call: decideApproval,
    send: () => tap(gu, '确定'),
    typed: [[opinion, '货已验收']],
    success: shown(gu, '已通过'),
  })
  // The form must also be gone, as the success text alone wouldn't prove that it closed.
  await expect(opinion).toBeHidden()
  await backTo(gu, NOTICES)
}

export async function payOrder({ gu, wang, write, read }: Road): Promise<void> {
  await followNotice(gu, '付款单待支付', ORDER)
  await read(gu, [getPaymentInfo], () => tap(gu, '去支付'))
  await gu.getByRole('radio', { name: '支付宝支付' }).tap()
  // Looks afresh on every call, so it can be polled. Any page left open from an earlier step would
  // be counted as a wallet.
  const findWallets = () => gu.context().pages().filter(page => page !== gu)
  // Payment goes on in another page, so this one shows no success. A second call may replace the
  // first attempt, which exempts it from the check that repeated calls leave the tables unchanged.
  await write(gu, { call: startPayment, send: () => tap(gu, '确认付款'), isReplacing: true })

  await expect.poll(findWallets).toHaveLength(1)
  const wallet = findWallets()[0]!
  await tap(wallet, '确认支付')
  await expect(wallet.getByRole('status')).toContainText('支付成功')
  await wallet.close()
  await tap(gu, '返回')
  // wang does nothing here, so the payment must reach that phone by itself.
  await expect(button(wang, /对方已付款$/)).toBeVisible()
}

export async function refundOrder({ gu, wang, desk, write, read }: Road): Promise<void> {
  await tap(gu, '发起退款')
  const reason = field(gu, '请输入退款申请的理由')
  await reason.fill('少订一台')
  await write(gu, {
    call: createRefundOrder,
    send: () => tap(gu, '确定'),
    typed: [[reason, '少订一台']],
    success: button(gu, '查看退款单'),
  })
  await expect(reason).toBeHidden()
  await backTo(gu, NOTICES)

  await read(wang, [getRefundAsPayee], () => followNotice(wang, '退款申请', ORDER))
  await write(wang, {
    call: confirmRefundOrder,
    // Both taps are repeated after a failure, since the confirmation has to be opened again.
    send: () => tap(wang, '确定退款', '确定'),
    success: shown(wang, '退款中'),
    caughtUp: shown(wang, '退款中'),
  })
  // Until the provider reports, the refund stays at 退款中. The notice and the final state below
  // depend on this step.
  await playOnDevPage(desk, PAYMENT_PROVIDER, ORDER, '退款成功')
  await followNotice(gu, '退款成功', ORDER)
  await expect(gu.getByRole('region', { name: '付款单状态' })).toContainText('退款成功')
}
