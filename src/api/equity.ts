import { call, type Id } from '@/common/call'
import type { SpacePlace } from './space'

export const MAX_EQUITY_ITEMS = 20
export const EQUITY_TITLE = /^[\u4E00-\u9FA5a-zA-Z\d\s+#&%]{1,8}$/

/** A named right in a project, of which contracts give shares to enterprises. */
export interface SpaceEquity { id: number, spaceId: number, title: string, content?: string }

/** The share of one equity item that a signed contract gives to an enterprise. */
export interface EquityAllocation {
  contractName: string
  /** In per cent. */
  proportion: number
  /** The representative who signed for the enterprise. */
  userName?: string
  userImage?: string
  entName: string
  entImage?: string
  equityTime: string
  /** How many obligations come with the share. */
  obligationNums?: number
  obligationList?: string[]
}

export const getEquityItems = call.post<{ spaceId: Id }, SpaceEquity[] | null>('/zanth-core-biz/app/digital-space-equity/list')
export const createEquityItem = call.postNew<SpacePlace & { title: string, content?: string }>('/zanth-core-biz/app/digital-space-equity/create')
export const deleteEquityItem = call.deleteOnce<{ id: Id }>('/zanth-core-biz/app/digital-space-equity/delete/:id')
export const getEquityAllocations = call.post<{ equityId: Id, spaceId: Id }, EquityAllocation[] | null>('/zanth-contract/app/contract/getProEquityList')
