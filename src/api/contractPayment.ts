/*
 * Reads a contract's pay orders, amounts and stages, and applies for new orders. The answer to an
 * application, previewed or real, has the same shape as the detail of an existing order, so one
 * view can show either.
 */
import { call, type Id } from '@/common/call'
import type { ContractAmounts, ContractPayOrder } from './payOrder'

/** Pay orders as the two representatives see them in their contract. */

export interface ContractPayAmount extends ContractAmounts { notPayOrderTotal: number }
export type ContractPayOrderDetail = ContractPayOrder & ContractAmounts

/** `related`: another order is linked to the stage already. */
export interface PayStage { stageId: Id, stageName: string, related: boolean }

/**
 * The empty title passes too, and no length is checked. A space or punctuation fails: "Stage1"
 * matches, "Stage 1" doesn't.
 */
export const orderTitlePattern = /^[A-Za-z\d\u4E00-\u9FA5]*$/

export interface PayApplication {
  contractId: Id
  orderTitle: string
  payAmount: number | string
  payMode: number | string
  orderExpireDate: string
  remark: string
  stageId?: Id
  /** Only answers what the order would be. */
  preview?: boolean
}

/**
 * The second argument gives the contract's id only for a real order: contract 7 yields 7, but
 * undefined with `preview` set.
 */
export const createPayOrder = call.postNew<PayApplication, ContractPayOrderDetail>(
  '/zanth-contract/app/contract/pay_order/createPayOrder',
  ({ contractId, preview }) => preview ? undefined : contractId,
)
export const getContractPayAmount = call.get<{ id: Id }, ContractPayAmount>('/zanth-contract/app/contract/pay_order/contractPayAmount/:id?time=:now')
export const getContractPayOrders = call.get<{ id: Id }, ContractPayOrder[]>('/zanth-contract/app/contract/pay_order/orderListByContractId/:id')
export const getContractPayOrder = call.get<{ id: Id }, ContractPayOrderDetail>('/zanth-contract/app/contract/pay_order/contractPayOrderDetail/:id')
/**
 * The `id` is the contract's; a `stageId` from the answer can go into a `PayApplication`.
 */
export const getPayStages = call.get<{ id: Id }, PayStage[]>('/zanth-contract/app/contract/pay_order/stageListByContractId/:id')
