/*
 * Compares the actions that one order offers on its card and in its detail, for different order
 * states, payment states and payers.
 */
import { expect, test } from 'vitest'
import { OrderStatus, PayStatus } from '@/api/payOrder'
import { actionsInDetail, actionsOnCard } from './orderActions'

const [me, other] = [1, 2]

// The columns are order state, payment state, payer, card and detail. The views differ in two
// rows: a paid payment on an order still to be paid keeps 去支付 on the card only, and a paid order
// offers refund and settlement to a non-payer only on the card.
test.each([
  [OrderStatus.RAISED, PayStatus.UNPAID, undefined, 'refuse,apply', 'refuse,apply'],
  [OrderStatus.IN_APPROVAL, PayStatus.UNPAID, me, '', ''],
  [OrderStatus.TO_PAY, PayStatus.RUNNING, me, 'pay', 'pay'],
  [OrderStatus.TO_PAY, PayStatus.LAPSED, me, 'pay', 'pay'],
  [OrderStatus.TO_PAY, PayStatus.PAID, me, 'pay', ''],
  [OrderStatus.TO_PAY, PayStatus.UNPAID, other, '', ''],
  [OrderStatus.PAID, PayStatus.PAID, me, 'refund,settle', 'refund,settle'],
  [OrderStatus.PAID, PayStatus.PAID, other, 'refund,settle', ''],
  [OrderStatus.REFUND_ASKED, PayStatus.PAID, me, '', ''],
])('state %d with payment %d and payer %s offers "%s" on its card and "%s" in its detail', (orderStatus, payStatus, payUserId, onCard, inDetail) => {
  const order = { orderStatus, payStatus, payUserId }
  // Joining turns a list into one comparable text, so an empty string means no actions.
  expect([actionsOnCard(order, me).join(), actionsInDetail(order, me).join()]).toEqual([onCard, inDetail])
})
