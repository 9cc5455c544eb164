import { getFinanceAuth, RightFlag, type FinanceAuth } from '@/api/finance'
import { type Id } from '@/common/call'
import { getUserId } from '@/common/login'
import { showToast } from '@/platform/feedback'
import { openPage, whileHere } from '@/platform/navigation'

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

/** The views of an order, each with the right that it needs. */
const views = {
  receipt: { type: 0, right: 'hasReceipt' },
  payment: { type: 1, right: 'hasPayment' },
  approval: { type: 2, right: 'hasExamine' },
  refund: { type: 3, right: 'hasRefund' },
} as const
export type OrderView = keyof typeof views

export async function openOrder(view: OrderView, { id, spaceId }: { id: Id, spaceId: Id }): Promise<void> {
  const { type, right } = views[view]
  if (await hasFinanceRights(spaceId, 'hasFinance', right)) await openPage('pages/pay/order-details/order-details', { id, type })
}
