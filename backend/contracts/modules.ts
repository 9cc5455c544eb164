import { toFlag, type ContractType } from '@/api/contract'
import { parties } from '@/api/contractMember'
import type { ContractModule, ModuleContents, ModuleData, ModuleType, OrgTarget, ProPost } from '@/api/contractModule'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { countDays } from '../tasks/days.ts'
import { toContractStages } from '../tasks/toWork.ts'
import { toAttachment } from './attachment.ts'
import { agentsOf } from './contracts.ts'
import type { Contract, Module, Post, Target } from './records.ts'
import { pendingInvitationsOf, toModuleUser, toSubject } from './subject.ts'
import { toContractTools } from './tools.ts'

/** The modules of each type of contract, in their order. */
export const moduleTypesOf: Record<ContractType, ModuleType[]> = {
  CONT_ORG: ['SUBJECT', 'BASE_INFO', 'CONTENT', 'CHARTER', 'ORG_TARGET', 'TOOL', 'STAGES_TASKS'],
  CONT_PRO: ['SUBJECT', 'BASE_INFO', 'CONT_TYPE', 'CONTENT', 'POST', 'STAGES_TASKS', 'EQUITY_DIST', 'CONTRACT_AMOUNT'],
  CONT_ORG_JOB: ['SUBJECT', 'BASE_INFO', 'TOOL', 'POST_RULE'],
  CONT_ENT_JOB: ['SUBJECT', 'BASE_INFO', 'TOOL'],
  CONT_INDUSTRY: ['SUBJECT', 'BASE_INFO', 'CONTENT', 'ATTCH'],
}

interface ModuleKind<Content> {
  title: string
  toContent: (contract: Contract, api: Api) => Content
  /** Without it the module is always complete. An incomplete one keeps the confirmation from starting. */
  isComplete?: (contract: Contract, api: Api) => boolean
  /** Without it the module is always shown. */
  isShown?: (contract: Contract) => boolean
}

function toTarget({ signTime = Date.now() }: Contract, target: Target, index: number): OrgTarget {
  const days = target.timeLimitType === 'LIMITED' && target.endDateStr ? countDays(signTime, `${target.endDateStr} 23:59`) : undefined
  return { ...target, title: `目标${index + 1}`, allDay: days?.all, remainDay: days && days.all - days.passed }
}
const toPost = (api: Api, { id, name, notes, userId }: Post): ProPost =>
  ({ id, postName: name, notes, userInfoResp: userId ? toModuleUser(api, userId) : undefined })
const isWritten = ({ targetName, timeLimitType, endDateStr }: Target) => !!targetName.trim() && (timeLimitType === 'UNLIMITED' || !!endDateStr)

const kinds: { [Type in ModuleType]: ModuleKind<ModuleContents[Type]> } = {
  SUBJECT: {
    title: '签约主体',
    toContent: (contract, api) => toSubject(api, contract),
    isComplete: ({ id }, api) => parties.every(party => agentsOf(api, id, party).length) && !pendingInvitationsOf(api, id).some(({ isAgent }) => isAgent),
  },
  BASE_INFO: {
    title: '基本信息',
    toContent: ({ name, contNo }) => ({ contName: name, contNo }),
  },
  CONT_TYPE: {
    title: '合同类型',
    toContent: ({ terms: { classification: [level1TypeName, level2TypeName] = ['', ''] } }) => ({ level1TypeName, level2TypeName }),
    isComplete: ({ terms }) => !!terms.classification,
  },
  CONTENT: {
    title: '合约文本',
    toContent: ({ terms }) => ({ content: terms.content }),
    isComplete: ({ terms }) => !!terms.content.trim(),
  },
  CHARTER: {
    title: '运行章程',
    toContent: ({ terms }) => ({ content: terms.charter }),
    isComplete: ({ terms }) => !!terms.charter.trim(),
  },
  ORG_TARGET: {
    title: '组织目标',
    toContent: contract => ({ orgTargetRespList: contract.terms.targets.map((target, index) => toTarget(contract, target, index)) }),
    isComplete: ({ terms }) => terms.targets.length > 0 && terms.targets.every(isWritten),
  },
  TOOL: {
    title: '工具权限',
    toContent: (contract, api) => ({ toolRespListModule: toContractTools(api, contract) }),
  },
  POST: {
    title: '项目岗位',
    toContent: ({ terms }, api) => ({ proPostRespList: terms.posts.map(post => toPost(api, post)) }),
    isShown: ({ terms }) => terms.posts.length > 0,
  },
  POST_RULE: {
    title: '计价规则',
    toContent: ({ terms }) => ({ postRuleModuleList: terms.postRules ?? [] }),
    isComplete: ({ terms }) => terms.postRules?.length !== 0,
    isShown: ({ terms }) => !!terms.postRules,
  },
  STAGES_TASKS: {
    title: '阶段任务',
    toContent: ({ id }, api) => ({ stageRespModule: toContractStages(api, id) }),
  },
  EQUITY_DIST: {
    title: '权益分配',
    toContent: ({ terms }) => ({ proEquityDistributionList: terms.equityShares }),
    isShown: ({ terms }) => terms.equityShares.length > 0,
  },
  CONTRACT_AMOUNT: {
    title: '合同金额',
    toContent: ({ terms }) => ({ allAmount: terms.amount, payer: terms.payer }),
    isComplete: ({ terms }) => !!terms.payer,
  },
  ATTCH: {
    title: '合约附件',
    toContent: (contract, api) => toAttachment(api, contract),
  },
}

export const modulesOf = ({ world }: Api, contractId: number): Module[] => world.table('contractModules').filter(module => module.contractId === contractId)

export function getModule({ world }: Api, id: number, { contractId, type }: Partial<Module> = {}): Module {
  const module = world.table('contractModules').get(id)
  if (!module || (contractId && module.contractId !== contractId) || (type && module.type !== type)) throw new Refusal('合约组件不存在')
  return module
}

export function toModule(contract: Contract, { id, type }: Module): ContractModule {
  const { title, isShown } = kinds[type]
  return { id, contractId: contract.id, contNo: contract.contNo, moduleType: type, title, showFlag: toFlag(isShown?.(contract) ?? true) }
}

export const toModuleContent = (api: Api, contract: Contract, { type }: Module): ModuleContents[ModuleType] => kinds[type].toContent(contract, api)
const isComplete = (api: Api, contract: Contract, { type }: Module) => kinds[type].isComplete?.(contract, api) ?? true

export function toModuleData(api: Api, contract: Contract, module: Module): ModuleData {
  const contractModuleResp = toModule(contract, module)
  const completeFlag = toFlag(isComplete(api, contract, module))
  return { ...toModuleContent(api, contract, module), contractModuleResp, showFlag: contractModuleResp.showFlag, completeFlag }
}

/** The titles of the modules that must still be filled in. */
export const findIncompleteModules = (api: Api, contract: Contract): string[] =>
  modulesOf(api, contract.id).filter(module => !isComplete(api, contract, module)).map(({ type }) => kinds[type].title)
