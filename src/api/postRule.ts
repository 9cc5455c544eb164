import { call, type Id } from '@/common/call'
import type { PostRule } from './contractModule'

/** A post is open to everyone in an industry, or is given by one organisation. */
export const PositionType = { EVERYONE: 0, ORGANISATION: 1 } as const
export type PositionType = typeof PositionType[keyof typeof PositionType]
export const positionTypeNames: Record<PositionType, string> = { [PositionType.EVERYONE]: '人人岗位', [PositionType.ORGANISATION]: '组织岗位' }

export interface RuleGroup { groupId: number, groupName: string, num: number, respList: PostRule[] }

/** The platform's library. `isRootOpe` is 1 for the organisation at the top of its tree. */
export const getRuleLibrary = call.post<{ industryId?: Id | null, rootOpeId?: Id, isRootOpe: 0 | 1 }, RuleGroup[] | null>('/zanth-core-biz/post-rule/listByGroup')

/** The adopted rules of one type of post, and how many there are of each type. */
export interface RuleBase { postRuleBaseData: PostRule[], everyNum: number, orgNum: number, currentNum: number }

export const getRuleBase = call.post<{ orgId: Id, postType: PositionType }, RuleBase | null>('/zanth-core-biz/post-rule-base/listForTool')
export const getAdoptedRules = call.post<{ orgId: Id }, PostRule[] | null>('/zanth-core-biz/post-rule-base/list')
export const adoptRules = call.post<{ did: string, orgId: Id, ruleId: Id, postType?: PositionType }[]>('/zanth-core-biz/post-rule-base/batchCreate')

/** How an enterprise and an employee share what he earns in the ecosystem, in whole per cent. */
export interface IncomeRatio { id: number, spaceId: number, opeId: number, employeeRatio: number, enterpriseRatio: number }

export const getIncomeRatio = call.get<{ spaceId: Id }, IncomeRatio | null>('/zanth-core-biz/post-rule-ent/getBySpaceId/:spaceId')
export const createIncomeRatio = call.postOnce<Omit<IncomeRatio, 'id'>>('/zanth-core-biz/post-rule-ent/create')
export const modifyIncomeRatio = call.put<IncomeRatio>('/zanth-core-biz/post-rule-ent/modify')
