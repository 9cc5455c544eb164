import type { Page } from '@playwright/test'
import type { Demo } from '../../backend/demo/index'
import { refundsOf } from '../../backend/payments/orders'
import { testPage } from '../samples'

const payer = ({ spaces }: Demo) => ({ space: spaces.qiming.space.id })
const payee = ({ spaces }: Demo) => ({ as: '王启明', space: spaces.hengyue.space.id })
const tap = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true }).first().tap()
const showTab = (phone: Page, name: string) => phone.getByRole('tab', { name }).tap()

testPage('pages/pay/finance-manage/finance-manage', ({ demo }) => ({ ...payer(demo), shows: '第一批到货款' }))
testPage('pages/pay/finance-manage/finance-manage', 'to pay', ({ demo }) => ({ ...payer(demo), act: phone => showTab(phone, '待我支付'), shows: '去支付' }))

testPage('pages/pay/payment-slip/payment-slip', ({ demo }) => ({ ...payer(demo), shows: /等待付款 00:/ }))
testPage('pages/pay/payment-slip/payment-slip', 'settling', ({ demo }) => ({
  ...payer(demo),
  query: { contName: '储能电池' },
  act: phone => tap(phone, '确定结算'),
  shows: '划拨至收款方账户',
}))
testPage('pages/pay/receipt/receipt', ({ demo }) => ({ ...payee(demo), shows: '软件许可首期款' }))
testPage('pages/pay/refund-list/refund-list', ({ demo }) => ({ ...payee(demo), act: phone => showTab(phone, '我方处理'), shows: '确定退款' }))

testPage('pages/pay/approval-list/approval-list', ({ demo }) => ({ ...payer(demo), shows: '(审批中)' }))
testPage('pages/pay/approval-list/approval-list', 'deciding', ({ demo }) => ({
  ...payer(demo),
  async act(phone) {
    await tap(phone, '审批')
    await phone.getByRole('radio', { name: '驳回' }).tap()
  },
  shows: '请对付款审批单进行审批操作',
}))
testPage('pages/pay/approval-record/approval-record', ({ demo: { payments: { inApproval } } }) => ({
  query: { id: inApproval.id, payOrderNo: inApproval.number },
  shows: '请先由验收专员核对到货清单',
}))

testPage('pages/pay/order-details/order-details', ({ demo }) => ({ query: { id: demo.payments.paying.id, type: 1 }, shows: '本次支付将自动取消' }))
testPage('pages/pay/order-details/order-details', 'refused', ({ demo }) => ({ query: { id: demo.payments.refusedInApproval.id, type: 1 }, shows: '合同价已包含培训费用' }))
testPage('pages/pay/order-details/order-details', 'approval', ({ demo }) => ({ query: { id: demo.payments.inApproval.id, type: 2 }, shows: '柒拾柒万贰仟元整' }))
testPage('pages/pay/order-details/order-details', 'receipt', ({ demo }) => ({ ...payee(demo), query: { id: demo.payments.paid.id, type: 0 }, shows: '待结算' }))
testPage('pages/pay/order-details/order-details', 'refund', ({ demo, api }) => ({
  query: { id: refundsOf(api, demo.payments.refundAsked)[0]!.id, type: 3, isWeInitiated: 1 },
  shows: '驳回时间',
}))

testPage('pages/pay/payment-application/payment-application', ({ demo }) => ({
  query: { id: demo.payments.rejected.id, spaceId: demo.spaces.qiming.space.id },
  async act(phone) {
    await phone.getByRole('switch', { name: '指定付款人' }).tap()
    await tap(phone, '添加付款人')
    await phone.getByRole('checkbox', { name: '周雅宁' }).tap()
    await tap(phone, '确定')
  },
  shows: '更换付款人',
}))
testPage('pages/pay/cashier', ({ demo }) => ({ query: { id: demo.payments.toPay.id }, shows: '¥46,320.50' }))
testPage('pages/pay/cashier', 'under way', ({ demo }) => ({ query: { id: demo.payments.paying.id }, shows: '正在等待支付结果' }))
testPage('pages/pay/cashier', 'paid', ({ demo }) => ({ query: { id: demo.payments.paid.id }, shows: '支付成功' }))
testPage('pages/pay/go-pc', { shows: 'toGante=1' })
testPage('pages/pay/pay-record/pay-record', ({ demo }) => ({ query: { id: demo.payments.paid.number }, shows: '超出单笔支付限额' }))

const inPurchase = ({ contracts }: Demo, as = '顾明远') => ({ as, query: { id: contracts.purchase.id } })

testPage('pages/contract-view/contract-view', 'amount', ({ demo }) => ({
  ...inPurchase(demo, '林嘉树'),
  act: phone => phone.getByText('合同付款方最终应支付').scrollIntoViewIfNeeded(),
  shows: '合同付款申请',
}))
testPage('pages/contract-view/contract-view', 'pay orders', ({ demo }) => ({
  ...inPurchase(demo),
  async act(phone) {
    await phone.getByRole('button', { name: /个未付款/ }).tap()
    await tap(phone, '拒付理由')
  },
  shows: '并网调试尚未开始',
}))
testPage('pages/contract-view/contract-view', 'pay application', ({ demo }) => ({
  ...inPurchase(demo, '林嘉树'),
  async act(phone) {
    await tap(phone, '付款明细')
    await tap(phone, '重新发起')
  },
  shows: '已关联',
}))
testPage('pages/contract-view/contract-view', 'pay preview', ({ demo }) => ({
  ...inPurchase(demo, '林嘉树'),
  async act(phone) {
    for (const name of ['付款明细', '重新发起', '预览合同付款申请单']) await tap(phone, name)
  },
  shows: '待提交',
}))
