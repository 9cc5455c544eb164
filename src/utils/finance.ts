import { getFinanceAuth, RightFlag, type FinanceAuth } from '@/api/finance'
import { type Id } from '@/common/call'
import { getUserId } from '@/common/login'
import { showToast } from '@/platform/feedback'
import { openPage, whileHere } from '@/platform/navigation'
import { getCurrentSpace } from '@/store/currentSpace'

const missing: Record<keyof FinanceAuth, string> = {
  hasFinance: '您暂无财务管理工具使用权限',
  hasPayment: '您暂无付款单功能使用权限',
  hasRefund: '您暂无退款单功能使用权限',
  hasReceipt: '您暂无收款单功能使用权限',
  hasExamine: '您暂无审批功能使用权限',
  hasAccount: '您暂无账户管理工具使用权限',
}

/** Checks the rights and shows a toast for the first one that the user lacks. A right that the back end doesn't report counts as granted. */
export async function hasFinanceRights(spaceId: Id, ...rights: (keyof FinanceAuth)[]): Promise<boolean> {
  const auth = await whileHere(getFinanceAuth({ spaceId, occupantId: getUserId()! }))
  const refused = rights.find(right => auth[right] === RightFlag.REFUSED)
  if (refused) showToast(missing[refused])
  return !refused
}

/** The `type` by which the page of details knows its four views. */
export const OrderViewType = { receipt: 0, payment: 1, approval: 2, refund: 3 } as const
export type OrderView = keyof typeof OrderViewType

const viewRights: Record<OrderView, keyof FinanceAuth> = { receipt: 'hasReceipt', payment: 'hasPayment', approval: 'hasExamine', refund: 'hasRefund' }

/** The link names the order's enterprise, so that it also opens while the user works in another space. */
export const openOrderView = (view: OrderView, { spaceId = getCurrentSpace().id, ...query }: { id: Id, isWeInitiated?: 0 | 1, spaceId?: Id }) =>
  openPage('pages/pay/order-details/order-details', { ...query, spaceId, type: OrderViewType[view] })

/** The way in from a notice or a to-do, whose enterprise need not be the current space. */
export async function openOrder(view: OrderView, { id, spaceId }: { id: Id, spaceId: Id }): Promise<void> {
  if (await hasFinanceRights(spaceId, 'hasFinance', viewRights[view])) await openOrderView(view, { id, spaceId })
}
