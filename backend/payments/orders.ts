import { ApprovalStatus, OrderStatus } from '@/api/payOrder'
import { money } from '@/common/money'
import { formatDay, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Approval, Attempt, Order, Refund, Step } from './records.ts'

/** Looking up pay orders and what belongs to them. */

export const toFen = (yuan: number): number => money(yuan).times(100).toNumber()
export const toYuan = (fen: number): number => money(fen).div(100).toNumber()
export const sumFen = (orders: Order[]): number => orders.reduce((sum, { fen }) => sum + fen, 0)

/** A number that people read out and search for: "FK2026071200031". The rows of these tables are never removed, so their count tells them apart. */
export function nextNumber({ world }: Api, table: 'payOrders' | 'payApprovals' | 'payAttempts' | 'refunds', prefix: string): string {
  const day = formatDay(Date.now()).replaceAll('-', '')
  return prefix + day + String(world.table(table).all().length + 1).padStart(5, '0')
}

function mustExist(order?: Order): Order {
  if (!order) throw new Refusal('付款单不存在')
  return order
}
export const getOrder = ({ world }: Api, id: number): Order => mustExist(world.table('payOrders').get(id))
export const getOrderByNumber = ({ world }: Api, number: string): Order => mustExist(world.table('payOrders').find(order => order.number === number))

export const isUnpaid = ({ status }: Order): boolean => status <= OrderStatus.TO_PAY
/** The money counts as paid until a refund has brought it back. */
export const isPaid = ({ status }: Order): boolean => status >= OrderStatus.PAID && status <= OrderStatus.REFUNDING
export const isVoid = (order: Order): boolean => !isUnpaid(order) && !isPaid(order)

/** Each of these lists begins with its oldest record. */
export const ordersOf = ({ world }: Api, contractId: number): Order[] => world.table('payOrders').filter(order => order.contractId === contractId)
export const approvalsOf = ({ world }: Api, { id }: Order): Approval[] => world.table('payApprovals').filter(({ orderId }) => orderId === id)
export const attemptsOf = ({ world }: Api, { id }: Order): Attempt[] => world.table('payAttempts').filter(({ orderId }) => orderId === id)
export const refundsOf = ({ world }: Api, { id }: Order): Refund[] => world.table('refunds').filter(({ orderId }) => orderId === id)

/** The approval that the order is in or was released by. */
export const currentApproval = ({ world }: Api, { application }: Order): Approval | undefined => world.table('payApprovals').get(application?.approvalId)
export const currentStep = (approval?: Approval): Step | undefined => approval?.steps.find(({ status }) => status === ApprovalStatus.RUNNING)

/** An approval stands as the last step that it has reached does. */
export const statusOfApproval = ({ steps }: Approval): ApprovalStatus => steps.findLast(({ status }) => status !== ApprovalStatus.WAITING)!.status

export const enterpriseName = ({ world }: Api, entId?: number): string => world.table('nodes').get(entId)?.name ?? ''
