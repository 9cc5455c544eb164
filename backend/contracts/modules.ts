import { toFlag, type ContractType } from '@/api/contract'
import type { ContractModule, ModuleType } from '@/api/contractModule'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Contract, Module, Terms } from './records.ts'

/** The modules of each type of contract, in their order. */
export const moduleTypesOf: Record<ContractType, ModuleType[]> = {
  CONT_ORG: ['SUBJECT', 'BASE_INFO', 'CONTENT', 'CHARTER', 'ORG_TARGET', 'TOOL', 'STAGES_TASKS'],
  CONT_PRO: ['SUBJECT', 'BASE_INFO', 'CONT_TYPE', 'CONTENT', 'POST', 'STAGES_TASKS', 'EQUITY_DIST', 'CONTRACT_AMOUNT'],
  CONT_ORG_JOB: ['SUBJECT', 'BASE_INFO', 'TOOL', 'POST_RULE'],
  CONT_ENT_JOB: ['SUBJECT', 'BASE_INFO', 'TOOL'],
  CONT_INDUSTRY: ['SUBJECT', 'BASE_INFO', 'CONTENT', 'ATTCH'],
}

export const moduleTitles: Record<ModuleType, string> = {
  SUBJECT: '签约主体',
  BASE_INFO: '基本信息',
  CONT_TYPE: '合同类型',
  CONTENT: '合约文本',
  CHARTER: '运行章程',
  ORG_TARGET: '组织目标',
  TOOL: '工具权限',
  POST: '项目岗位',
  POST_RULE: '计价规则',
  STAGES_TASKS: '阶段任务',
  EQUITY_DIST: '权益分配',
  CONTRACT_AMOUNT: '合同金额',
  ATTCH: '合约附件',
}

/** The modules that a contract doesn't show while they hold nothing. */
const isShown: { [Type in ModuleType]?: (terms: Terms) => boolean } = {
  POST: ({ posts }) => posts.length > 0,
  POST_RULE: ({ postRules }) => !!postRules,
  EQUITY_DIST: ({ equityShares }) => equityShares.length > 0,
}

export const modulesOf = ({ world }: Api, contractId: number): Module[] => world.table('contractModules').filter(module => module.contractId === contractId)

export function getModule({ world }: Api, id: number, { contractId, type }: Partial<Module> = {}): Module {
  const module = world.table('contractModules').get(id)
  if (!module || (contractId && module.contractId !== contractId) || (type && module.type !== type)) throw new Refusal('合约组件不存在')
  return module
}

/** A module without its content. */
export function toModule({ id: contractId, contNo, terms }: Contract, { id, type }: Module): ContractModule {
  return { id, contractId, contNo, moduleType: type, title: moduleTitles[type], showFlag: toFlag(isShown[type]?.(terms) ?? true) }
}
