import type { FinancePage } from '@/api/payOrder'
import { isFound } from '@/common/isFound'
import { getContract } from '../contracts/contracts.ts'
import { signedNameOf } from '../contracts/signedTerms.ts'
import { pageOf } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { enterpriseName } from './orders.ts'
import type { Order } from './records.ts'
import type { Side } from './steps.ts'

/** What the four finance lists share. */

export const listReaders = { ...read.paging, entId: read.id, search: read.optional(read.text(100), '') }

/** The orders of one side of an enterprise whose companies, contract or number hold the searched text. */
export function searchOrders(api: Api, side: Side, { entId, search = '' }: { entId: number, search?: string }): Order[] {
  return api.world.table('payOrders').filter((order) => {
    if (order[side] !== entId) return false
    const contract = getContract(api, order.contractId)
    const texts = [order.number, signedNameOf(api, contract), enterpriseName(api, order.payEntId), enterpriseName(api, order.revenueEntId)]
    return texts.some(text => isFound(text, search))
  })
}

export const newestFirst = <Dated extends { createTime: number }>(rows: Dated[]): Dated[] => rows.toReversed().sort((a, b) => b.createTime - a.createTime)

export function toPage<Stored, Row>(rows: Stored[], paging: { current: number, pageSize: number }, toRow: (row: Stored) => Row): FinancePage<Row> {
  const { data, totalCount } = pageOf(rows, paging)
  return { data: data.map(row => toRow(row)), totalCount }
}
