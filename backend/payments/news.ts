import type { NoticeCodeOf, OrderData } from '@/api/noticeData'
import { FinanceRight, ToolCode } from '@/api/tool'
import { formatMoney } from '@/common/money'
import { getContract } from '../contracts/contracts.ts'
import { signedNameOf } from '../contracts/signedTerms.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { raiseTodo } from '../notices/todos.ts'
import { Spaces } from '../spaces/spaces.ts'
import { holdersOf } from '../tools/holdings.ts'
import { toYuan } from './orders.ts'
import type { Order } from './records.ts'
import type { Side } from './steps.ts'

/** The notices and to-dos about an order. The app asks for the reader's rights in the space that they name, so that is the reader's own enterprise. */

interface News {
  title: string
  /** Ends the sentence that begins by naming the order. */
  outcome: string
  side: Side
  userIds: number[]
  /** The record that the button opens, if that is not the order. */
  refundId?: number
}

export const describeOrder = (api: Api, { contractId, title, fen }: Order): string =>
  `「${signedNameOf(api, getContract(api, contractId))}」的${title}（¥${formatMoney(toYuan(fen))}）`

export const staffOf = (api: Api, entId: number, right: FinanceRight): number[] => holdersOf(api, entId, ToolCode.ENTERPRISE_FINANCE_MGMT, right)

/** Whoever raised the order hears of it too, even without the right to open it in the finance tool. */
export const payeesOf = (api: Api, order: Order): number[] => [order.raiserId, ...staffOf(api, order.revenueEntId, FinanceRight.RECEIPT)]

function toMessage(api: Api, order: Order, { title, outcome, side, refundId }: News) {
  const { spaceId } = new Spaces(api).getNode(order[side])
  const contentData = { id: refundId ?? order.id, spaceId, paySpaceId: spaceId, isPayer: side === 'payEntId' }
  return { title, content: describeOrder(api, order) + outcome, contentData }
}

export function tell(api: Api, order: Order, templateType: NoticeCodeOf<OrderData>, news: News): void {
  for (const userId of new Set(news.userIds)) sendNotice(api, { userId, templateType, ...toMessage(api, order, news) })
}

export function askToAct(api: Api, order: Order, code: 'SPFKSQ' | 'PAYQR' | 'PAYTK', businessGroup: number, news: News): void {
  const message = toMessage(api, order, news)
  raiseTodo(api, { code, businessGroup, userIds: news.userIds, spaceId: message.contentData.spaceId, ...message })
}
