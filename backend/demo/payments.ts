/*
 * Raises pay orders on the demo contracts and moves each through approval, payment, settlement and
 * refund until it rests in the state wanted. The people and their parts are bound once, which
 * gives small step functions that take an order; a bill is then its details followed by the steps
 * in order. The order object is shared by all its steps, and each step relies on the state the one
 * before has left. The contracts and their pay stages must exist first.
 */
import { PayType, type PayMethod } from '@/api/merchantBusiness'
import { ApprovalAction } from '@/api/payApproval'
import { PayMode } from '@/api/payOrder'
import { DAY, formatDate } from '@/common/date'
import type { Contract } from '../contracts/records.ts'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { applyToPay, decide, refuseOrder } from '../payments/approvals.ts'
import { refundsOf, toFen } from '../payments/orders.ts'
import { abandonAttempt, completeAttempt, completeSettlement, settleOrder, startAttempt } from '../payments/paying.ts'
import { payStagesOf, raiseOrder } from '../payments/raising.ts'
import type { Order } from '../payments/records.ts'
import { askRefund, completeRefund, confirmRefund, failRefund, rejectRefund } from '../payments/refunds.ts'
import type { Demo } from './index.ts'

const { AGREE, REJECT, REFUSE } = ApprovalAction

interface Bill { daysAgo: number, title: string, yuan: number, remark: string, stageName?: string, payMode?: PayMode }

/** 林嘉树 bills 启明储能 for 恒岳电气. 周雅宁 applies for the payments, 顾明远 pays them, and 王启明 answers the refunds. */
function castOf(api: Api, { gu, zhou, lin, wang }: Demo['users']) {
  /** Each further step follows three hours after the one before. */
  function bill(contract: Contract, details: Bill, ...steps: ((order: Order) => unknown)[]) {
    const { daysAgo, title, yuan, remark, stageName, payMode = PayMode.SETTLE_LATER } = details
    // Stages are matched by their exact name. Without a name, or with one that matches nothing,
    // the order is raised without a stage.
    const stageId = payStagesOf(api, contract.id).find(({ name }) => name === stageName)?.id
    const order = happened(24 * daysAgo, () =>
      raiseOrder(api, lin, { contractId: contract.id, title, fen: toFen(yuan), remark, stageId, payMode, dueDate: formatDate(Date.now() + 14 * DAY) }))
    // Step times count down from the bill: 34 days are 816 hours, so its two steps run 813 and 810
    // hours ago. A bill needs more than three hours of age for each step, or the last ones would
    // lie in the future.
    steps.forEach((step, index) => happened(24 * daysAgo - 3 * (index + 1), () => step(order)))
    return order
  }

  // Returns a step instead of applying at once. Called without approvers it passes an empty list,
  // and the bills below then pay with no decision in between.
  const apply = (...approvers: { id: number }[]) => (order: Order) => applyToPay(api, zhou, order, approvers.map(({ id }) => id), gu.id)
  // Starts a payment and leaves it open; the caller completes or abandons it.
  const attempt = (order: Order, method: PayMethod = PayType.E_BANK) => startAttempt(api, gu, order, method)
  const pay = (order: Order) => completeAttempt(api, attempt(order))
  /** The steps of a refund: the request, then the answer and the provider's result if they are given. */
  function refund(reason: string, answer?: 'reject' | 'confirm', end?: typeof completeRefund) {
    // Looked up only when a step runs, as the request does not exist while the steps are being
    // listed. The last refund is taken, so a second request is not confused with a rejected first
    // one.
    const asked = (order: Order) => refundsOf(api, order).at(-1)!
    const steps: ((order: Order) => unknown)[] = [order => askRefund(api, zhou, order, reason)]
    if (answer === 'reject') steps.push(order => rejectRefund(api, wang, asked(order), '该笔费用已有现场签证，请核对后再申请'))
    if (answer === 'confirm') steps.push(order => confirmRefund(api, wang, asked(order)))
    // The provider's result makes sense only after a confirmation. completeRefund and failRefund
    // both fit here.
    if (end) steps.push(order => end(api, asked(order)))
    return steps
  }
  return { bill, apply, attempt, pay, refund }
}

/** One pay order in each state. */
export function seedPayments(api: Api, { users, contracts: { purchase, civilWorks, supervision, software } }: Demo) {
  const { gu, zhou } = users
  const { bill, apply, attempt, pay, refund } = castOf(api, users)
  const settle = (order: Order) => settleOrder(api, gu, order)

  // Settled at once by its pay mode, so no settling step follows the payment. The next bill uses
  // the default mode and needs both settle and completeSettlement.
  const settled = bill(
    supervision,
    { daysAgo: 34, title: '监理首期款', yuan: 93_000, remark: '监理人员已进场。', payMode: PayMode.SETTLE_AT_ONCE },
    apply(),
    pay,
  )
  bill(
    civilWorks,
    { daysAgo: 19, title: '基础施工进度款', yuan: 384_000, remark: '四座储能舱基础已通过验收。', stageName: '基础施工' },
    apply(gu),
    order => decide(api, gu, order, AGREE),
    pay,
    settle,
    order => completeSettlement(api, order),
  )
  const refunded = bill(
    supervision,
    { daysAgo: 18, title: '夜间旁站监理费', yuan: 18_600, remark: '混凝土连续浇筑期间的夜间旁站。' },
    apply(),
    pay,
    ...refund('该费用已含在首期款内，属重复支付', 'confirm', completeRefund),
  )
  // Has no steps, and its 16 days exceed the 14 days that bill allows for payment.
  const overdue = bill(civilWorks, { daysAgo: 16, title: '电缆沟材料款', yuan: 128_000, remark: '盖板与支架已到场。' })
  const refundFailed = bill(
    civilWorks,
    { daysAgo: 13, title: '临时用电押金', yuan: 9600, remark: '临时用电拆除后退还。' },
    apply(),
    pay,
    ...refund('临时用电已拆除，申请退还押金', 'confirm', failRefund),
  )
  const refunding = bill(
    civilWorks,
    { daysAgo: 10, title: '渣土外运费', yuan: 12_800, remark: '共 32 车。' },
    apply(),
    pay,
    ...refund('渣土改为场内回填，未发生外运', 'confirm'),
  )
  // Both approvers agree in the order they were named. The first attempt is abandoned with a
  // reason, and the order can still be paid by a second one.
  const paid = bill(
    purchase,
    { daysAgo: 8, title: '电池舱预付款', yuan: 1_158_000, remark: '按合同约定，签约后支付 30% 预付款。', stageName: '排产与出厂检验' },
    apply(zhou, gu),
    order => decide(api, zhou, order, AGREE, '金额与合同一致'),
    order => decide(api, gu, order, AGREE),
    order => abandonAttempt(api, attempt(order, PayType.ALIPAY), '超出单笔支付限额'),
    pay,
  )
  // Stops after settle, without the completion that the civil works bill has.
  const settling = bill(supervision, { daysAgo: 7, title: '监理尾款', yuan: 93_000, remark: '竣工资料已审核完毕。', stageName: '竣工资料审核' }, apply(), pay, settle)
  const refused = bill(
    purchase,
    { daysAgo: 6, title: '并网调试款', yuan: 386_000, remark: '调试人员已排期。', stageName: '并网调试' },
    order => refuseOrder(api, gu, order, '并网调试尚未开始，请在调试完成后再申请'),
  )
  const refusedInApproval = bill(
    software,
    { daysAgo: 5.5, title: '现场培训差旅费', yuan: 8400, remark: '两名讲师，三天。' },
    apply(gu),
    order => decide(api, gu, order, REFUSE, '合同价已包含培训费用'),
  )
  // The first request is rejected and the second stays unanswered. With five steps the last one
  // runs 105 hours ago.
  const refundAsked = bill(
    civilWorks,
    { daysAgo: 5, title: '道路加宽变更款', yuan: 64_000, remark: '站内道路由 4 米加宽至 6 米。' },
    apply(),
    pay,
    ...refund('变更单尚未会签', 'reject'),
    ...refund('加宽方案已取消，双方同意全额退回'),
  )
  const rejected = bill(
    software,
    { daysAgo: 4, title: '接口开发费', yuan: 42_000, remark: '对接电网调度接口。' },
    apply(gu, zhou),
    order => decide(api, gu, order, REJECT, '请补充接口联调记录'),
  )
  // The abandoned attempt leaves an approved order that still waits for its payment.
  const toPay = bill(
    purchase,
    { daysAgo: 3, title: '运输与保险费', yuan: 46_320.5, remark: '四套电池舱由苏州运至临港。' },
    apply(zhou),
    order => decide(api, zhou, order, AGREE),
    order => abandonAttempt(api, attempt(order, PayType.WECHAT)),
  )
  // After a rejection the order is applied for again, with other approvers. Only the first of them
  // has agreed, so the approval is still running.
  const inApproval = bill(
    purchase,
    { daysAgo: 2, title: '第一批到货款', yuan: 772_000, remark: '前两套电池舱已到场，抽检合格。' },
    apply(gu),
    order => decide(api, gu, order, REJECT, '请先由验收专员核对到货清单'),
    apply(zhou, gu),
    order => decide(api, zhou, order, AGREE, '到货清单已核对'),
  )
  const paying = bill(
    software,
    { daysAgo: 1.5, title: '软件许可首期款', yuan: 126_000, remark: '系统已部署到站端。', stageName: '部署与联调' },
    apply(zhou),
    order => decide(api, zhou, order, AGREE),
  )
  // Started outside the bill's steps, so it happens at the time of seeding and not 1.5 days ago,
  // and it is left open.
  attempt(paying, PayType.ALIPAY)

  return { overdue, rejected, inApproval, toPay, paying, paid, settling, settled, refundAsked, refunding, refundFailed, refunded, refused, refusedInApproval }
}
