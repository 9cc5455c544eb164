import { call, type Id } from '@/common/call'
import type { SpacePlace, SpaceType } from './space'

export const ToolCode = {
  ENTERPRISE_POSITION_RULE: 'ENTERPRISE_POSITION_RULE',
  ENTERPRISE_SPACE_MEMBER_MGMT: 'ENTERPRISE_SPACE_MEMBER_MGMT',
  ENTERPRISE_POSITION_MGMT: 'ENTERPRISE_POSITION_MGMT',
  ENTERPRISE_DELIBERATION: 'ENTERPRISE_DELIBERATION',
  ENTERPRISE_ACCOUNT_MGMT: 'ENTERPRISE_ACCOUNT_MGMT',
  ENTERPRISE_FINANCE_MGMT: 'ENTERPRISE_FINANCE_MGMT',
  ENTERPRISE_CONTRACT_MGMT: 'ENTERPRISE_CONTRACT_MGMT',

  ORG_POSITION_RULE: 'ORG_POSITION_RULE',
  ORG_CREATE_SUB: 'ORG_CREATE_SUB',
  ORG_MEMBER_MGMT: 'ORG_MEMBER_MGMT',
  ORG_ECO_POS_MGMT: 'ORG_ECO_POS_MGMT',
  ORG_CONTRACT: 'ORG_CONTRACT',
  ORG_ECO_POS_INVITE: 'ORG_ECO_POS_INVITE',
  ORG_DELIBERATION: 'ORG_DELIBERATION',
  CIRCLE_CREATE: 'CIRCLE_CREATE',
  CIRCLE_MANAGE: 'CIRCLE_MANAGE',
  ORG_CONTENT_MGMT: 'ORG_CONTENT_MGMT',
  ORG_ECONOMIC_MANAGE: 'ORG_ECONOMIC_MANAGE',

  PROJECT_CONTRACT_MGMT: 'PROJECT_CONTRACT_MGMT',
  PROJECT_MEMBER_MGMT: 'PROJECT_MEMBER_MGMT',
  PROJECT_DELIBERATION: 'PROJECT_DELIBERATION',
  PROJECT_CREATE_WORKGROUP: 'PROJECT_CREATE_WORKGROUP',
  PROJECT_PARTNER_INVITE: 'PROJECT_PARTNER_INVITE',
  PROJECT_ECONOMIC_APPLICATION: 'PROJECT_ECONOMIC_APPLICATION',
  TRADING_OPPORTUNITY_MANAGE: 'TRADING_OPPORTUNITY_MANAGE',
  PRO_INTERNAL_TASK_FORCE: 'PRO_INTERNAL_TASK_FORCE',
} as const
export type ToolCode = keyof typeof ToolCode

/** The `authKey`s of the finance tool. */
export const FinanceRight = {
  PAYMENT: 'ent_finance_payment',
  EXAMINE: 'ent_finance_examine',
  REFUND: 'ent_finance_refund',
  RECEIPT: 'ent_finance_receipt',
} as const
export type FinanceRight = typeof FinanceRight[keyof typeof FinanceRight]

/** A tool that a contract grants, with the rights within it: those of the finance tool, or the ids of the circles to manage. */
export interface ToolGrant { toolCode: ToolCode, authKeys: string[] }

/** Whether the user can open what he sees, such as a tool or a discussion. */
export const LockStatus = { OPEN: 0, LOCKED: 1 } as const
export type LockStatus = typeof LockStatus[keyof typeof LockStatus]
export const OccupantType = { USER: 1 } as const

/** One tool that the user holds. An enterprise's are locked until it is authenticated. */
export interface SpaceTool { id: Id, toolCode: ToolCode, toolName: string, toolIcon: string, introduction: string, lockStatus: LockStatus }
export const getHeldTools = call.post<{ occupantType: number, occupantId?: Id, opeId: Id, opeType: SpaceType | string }, SpaceTool[] | null>(
  '/zanth-core-biz/tool-occupant/list',
)

export interface ToolHolder { userId: number, nickName: string, headImageUrl: string }
export const getToolHolders = call.post<SpacePlace & { toolCode: ToolCode, authKey?: string }, ToolHolder[] | null>(
  '/zanth-core-biz/app/digital-space-member/listByTool',
)
