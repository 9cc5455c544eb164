/*
 * Lists the trials for everything that touches money: the bills of a contract, their approval,
 * payment and refund, and the merchants through which an enterprise is paid. One function covers
 * the payments and another the merchants, and the export at the end joins their lists. The
 * payments are seen from two sides, and the managers of one side must not get at the calls of the
 * other. Most inputs are fixed when the list is built, but the real-name submissions first put
 * their filing into a state that allows them.
 */
import * as cashier from '@/api/cashier'
import * as inContract from '@/api/contractPayment'
import * as merchant from '@/api/merchant'
import * as business from '@/api/merchantBusiness'
import { PayType } from '@/api/merchantBusiness'
import * as approval from '@/api/payApproval'
import * as order from '@/api/payOrder'
import * as realName from '@/api/realName'
import * as refund from '@/api/refund'
import { sampleOrder } from '../demo/merchants.ts'
import { findBusiness } from '../merchants/businesses.ts'
import { findRealName, haltRealName } from '../merchants/realNames.ts'
import { refundsOf } from '../payments/orders.ts'
import { trial, type Scene, type Trial } from './trial.ts'

/** 启明储能 pays, and 恒岳电气 is paid. 王启明 governs the latter, where 林嘉树 has no finance right. */
function paymentTrials({ api, demo }: Scene): Trial[] {
  const [payer, payee] = [{ entId: demo.spaces.qiming.node.id }, { entId: demo.spaces.hengyue.node.id }]
  // The orders stand for different steps: `overdue` is refused or sent for approval, `inApproval`
  // is decided on, `toPay` goes to the cashier, and `paid` is read by both sides and then asked
  // back.
  const { overdue, inApproval, toPay, paid, refundAsked } = demo.payments
  const contract = { id: demo.contracts.purchase.id }
  // An order can have several refunds, and the last one in the list is taken. Both sides use this
  // same id, the payer to read the refund and the payee to read, confirm or reject it.
  const asked = { id: refundsOf(api, refundAsked).at(-1)!.id }
  // The expiry day lies far ahead, so that the bill doesn't expire as the years pass.
  const bill = { contractId: contract.id, orderTitle: '尾款', payAmount: 1, payMode: order.PayMode.SETTLE_LATER, orderExpireDate: '2099-01-01' }
  // 王启明 is refused although his enterprise is the other side of the same orders. The names are
  // marked `as const` because the object is built before it reaches `trial`; otherwise they would
  // widen to plain strings.
  const payersOnly = { notFor: ['wang' as const, 'lin' as const, 'chen' as const] }
  const payeesOnly = { notFor: ['gu' as const, 'lin' as const] }

  // The way to an order decides who may read it. 林嘉树 reads the paid order through the contract,
  // but with the same id he is refused both as payer and as payee.
  return [
    trial(inContract.createPayOrder, 'lin', bill, { notFor: ['gu', 'wang'] }),
    trial(inContract.getContractPayAmount, 'lin', contract),
    trial(inContract.getContractPayOrders, 'lin', contract),
    trial(inContract.getContractPayOrder, 'lin', { id: paid.id }),
    trial(inContract.getPayStages, 'lin', contract),

    trial(order.findPayOrders, 'gu', { ...payer, queryType: order.PayOrderTab.ALL }, payersOnly),
    trial(order.getPayOrder, 'gu', { id: paid.id }, payersOnly),
    trial(order.refusePayOrder, 'gu', { id: overdue.id, rejectedPayReasons: '不付' }, payersOnly),
    trial(order.settlePayOrder, 'gu', { payOrderNo: paid.number }, payersOnly),
    trial(order.findRevenueOrders, 'wang', { ...payee, queryType: order.RevenueTab.ALL }, payeesOnly),
    trial(order.getRevenueOrder, 'wang', { id: paid.id }, payeesOnly),

    trial(approval.findApprovals, 'gu', { ...payer, queryType: approval.ApprovalTab.ALL }, payersOnly),
    trial(approval.getApprovalDetail, 'gu', { id: paid.id }, payersOnly),
    trial(approval.getApprovalSheets, 'gu', { payOrderNo: paid.number }, payersOnly),
    trial(approval.applyForPayment, 'gu', { id: overdue.id }, payersOnly),
    trial(approval.decideApproval, 'gu', { id: inApproval.id, action: approval.ApprovalAction.AGREE }, { notFor: ['zhou', 'wang'] }),

    trial(cashier.getPaymentInfo, 'gu', { id: toPay.id }, { notFor: ['zhou', 'wang'] }),
    trial(cashier.startPayment, 'gu', { orderId: toPay.number, transType: PayType.ALIPAY }, {
      notFor: ['zhou', 'wang'],
      repeatDiffers: 'An earlier payment page may have ended, so every tap opens a new one.',
    }),
    trial(cashier.getPaymentAttempts, 'wang', { payOrderNo: paid.number }, { notFor: ['lin'] }),

    trial(refund.findRefunds, 'gu', { ...payer, isPayer: true, queryType: refund.RefundTab.ALL }, payersOnly),
    trial(refund.getRefundAsPayer, 'gu', asked, payersOnly),
    trial(refund.getRefundAsPayee, 'wang', asked, payeesOnly),
    trial(refund.createRefundOrder, 'gu', { payOrderNo: paid.number, refundApplyReasons: '多付' }, payersOnly),
    trial(refund.confirmRefundOrder, 'wang', asked, payeesOnly),
    trial(refund.rejectRefundOrder, 'wang', { ...asked, approvalReasons: '不退' }, payeesOnly),
  ]
}

/** The merchants of 恒岳电气, which hold identity numbers and bank accounts. */
function merchantTrials({ api, demo }: Scene): Trial[] {
  const { hengyue, qiming, draft, rejected, pendingChange } = demo.merchants
  const entId = hengyue.entId
  // The exclamation mark is only a promise to the type checker. If 恒岳电气 had no business for a pay
  // type, `businessOf` would give undefined, and the next access to its `id` would throw.
  const businessOf = (payType: PayType) => findBusiness(api, hengyue, payType)!
  // Flattens a stored merchant into the form that the app sends. The three named fields come after
  // the details, so they win if the details hold a field of the same name.
  const toApplication = ({ id, entId, industryId, details }: typeof draft) => ({ ...details, id, entId, industryId })
  const managersOnly = { notFor: ['gu' as const, 'lin' as const] }
  // 王启明 sends another enterprise's application with his own `entId` in it. The `id` still leads to
  // the other's merchant, so a call that trusted the enterprise named in the input would let him
  // in. The cast keeps the pair a tuple of name and changes.
  const underOwnName = { notFor: [['wang', { entId }] as ['wang', { entId: number }]] }
  // Carries the id of the business that 启明储能 already has, so the order refers to that record
  // instead of asking for a further one.
  const failedSplit = { ...sampleOrder(qiming, PayType.SPLIT), id: findBusiness(api, qiming, PayType.SPLIT)!.id }

  /** A rejected verification can be submitted again. */
  function rejectRealName(payType: PayType) {
    // Runs only when its own trial is prepared, so the other trials still find the filing as it
    // was.
    const filing = findRealName(api, businessOf(payType))!
    haltRealName(api, filing, realName.RealNameState.REJECTED, '不清晰')
    // Sends the values that were filed before, which must be read from the filing because the demo
    // data decides them.
    return { ...filing.filed.values, businessId: filing.businessId }
  }

  // `createMerchant` copies an existing application, clears its `id` so that it counts as new, and
  // takes the industry from the draft. `orderBusiness` tries 王启明 twice: with the input as it is,
  // and with his own `merchantId` beside the business id of the other enterprise.
  return [
    trial(merchant.getMerchants, 'wang', { entId }, managersOnly),
    trial(merchant.getServedIndustries, 'wang', { entId }, managersOnly),
    trial(merchant.getMerchant, 'wang', { id: hengyue.id }, managersOnly),
    trial(merchant.getMerchantChanges, 'wang', { id: hengyue.id }, managersOnly),
    trial(merchant.getMerchantChange, 'wang', { id: pendingChange.id }, managersOnly),
    trial(merchant.saveMerchantDraft, 'gu', { ...toApplication(draft), shortName: '新名', requestId: 'own' }, underOwnName),
    trial(merchant.createMerchant, 'gu', { ...toApplication(qiming), id: undefined, industryId: draft.industryId }, { notFor: ['wang', 'chen'] }),
    trial(merchant.updateMerchant, 'gu', toApplication(rejected), underOwnName),

    trial(business.getBusinesses, 'wang', { merchantId: hengyue.id }, managersOnly),
    trial(business.getBusiness, 'wang', { id: businessOf(PayType.E_BANK).id }, managersOnly),
    trial(business.orderBusiness, 'gu', { ...failedSplit, merchantId: qiming.id, industryId: qiming.industryId }, {
      notFor: ['wang', ['wang', { merchantId: hengyue.id }]],
    }),
    trial(realName.getWechatRealName, 'wang', { businessId: businessOf(PayType.WECHAT).id }, managersOnly),
    trial(realName.getAlipayRealName, 'wang', { businessId: businessOf(PayType.ALIPAY).id }, managersOnly),
    trial(realName.submitWechatRealName, 'wang', () => rejectRealName(PayType.WECHAT), managersOnly),
    trial(realName.submitAlipayRealName, 'wang', () => rejectRealName(PayType.ALIPAY), managersOnly),
  ]
}

export const moneyTrials = (scene: Scene): Trial[] => [...paymentTrials(scene), ...merchantTrials(scene)]
