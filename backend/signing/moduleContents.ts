import { toFlag } from '@/api/contract'
import { parties } from '@/api/contractMember'
import type { ModuleContents, ModuleData, ModuleType, OrgTarget, ProPost } from '@/api/contractModule'
import { agentsOf } from '../contracts/contracts.ts'
import { modulesOf, moduleTitles, toModule } from '../contracts/modules.ts'
import type { Contract, Module, Post, Target } from '../contracts/records.ts'
import { pendingInvitationsOf, toModuleUser, toSubject } from '../contracts/subject.ts'
import type { Api } from '../core/api.ts'
import { countDays } from '../tasks/days.ts'
import { toContractStages } from '../tasks/toWork.ts'
import { toAttachment } from './attachment.ts'
import { toContractTools } from './toolGrants.ts'

function toTarget({ signTime = Date.now() }: Contract, target: Target, index: number): OrgTarget {
  const days = target.timeLimitType === 'LIMITED' && target.endDateStr ? countDays(signTime, `${target.endDateStr} 23:59`) : undefined
  return { ...target, title: `目标${index + 1}`, allDay: days?.all, remainDay: days && days.all - days.passed }
}
const toPost = (api: Api, { id, name, notes, userId }: Post): ProPost =>
  ({ id, postName: name, notes, userInfoResp: userId ? toModuleUser(api, userId) : undefined })

const contents: { [Type in ModuleType]: (contract: Contract, api: Api) => ModuleContents[Type] } = {
  SUBJECT: (contract, api) => toSubject(api, contract),
  BASE_INFO: ({ name, contNo }) => ({ contName: name, contNo }),
  CONT_TYPE: ({ terms: { classification: [level1TypeName, level2TypeName] = ['', ''] } }) => ({ level1TypeName, level2TypeName }),
  CONTENT: ({ terms }) => ({ content: terms.content }),
  CHARTER: ({ terms }) => ({ content: terms.charter }),
  ORG_TARGET: contract => ({ orgTargetRespList: contract.terms.targets.map((target, index) => toTarget(contract, target, index)) }),
  TOOL: (contract, api) => ({ toolRespListModule: toContractTools(api, contract) }),
  POST: ({ terms }, api) => ({ proPostRespList: terms.posts.map(post => toPost(api, post)) }),
  POST_RULE: ({ terms }) => ({ postRuleModuleList: terms.postRules ?? [] }),
  STAGES_TASKS: ({ id }, api) => ({ stageRespModule: toContractStages(api, id) }),
  EQUITY_DIST: ({ terms }) => ({ proEquityDistributionList: terms.equityShares }),
  CONTRACT_AMOUNT: ({ terms }) => ({ allAmount: terms.amount, payer: terms.payer }),
  ATTCH: (contract, api) => toAttachment(api, contract),
}

const isWritten = ({ targetName, timeLimitType, endDateStr }: Target) => !!targetName.trim() && (timeLimitType === 'UNLIMITED' || !!endDateStr)

/** What must be filled in before the confirmation can start. The other modules are always complete. */
const checks: { [Type in ModuleType]?: (contract: Contract, api: Api) => boolean } = {
  SUBJECT: ({ id }, api) => parties.every(party => agentsOf(api, id, party).length) && !pendingInvitationsOf(api, id).some(({ isAgent }) => isAgent),
  CONT_TYPE: ({ terms }) => !!terms.classification,
  CONTENT: ({ terms }) => !!terms.content.trim(),
  CHARTER: ({ terms }) => !!terms.charter.trim(),
  ORG_TARGET: ({ terms }) => terms.targets.length > 0 && terms.targets.every(isWritten),
  POST_RULE: ({ terms }) => terms.postRules?.length !== 0,
  CONTRACT_AMOUNT: ({ terms }) => !!terms.payer,
}

export const toModuleContent = (api: Api, contract: Contract, { type }: Module): ModuleContents[ModuleType] => contents[type](contract, api)
const isComplete = (api: Api, contract: Contract, { type }: Module) => checks[type]?.(contract, api) ?? true

export function toModuleData(api: Api, contract: Contract, module: Module): ModuleData {
  const contractModuleResp = toModule(contract, module)
  const completeFlag = toFlag(isComplete(api, contract, module))
  return { ...toModuleContent(api, contract, module), contractModuleResp, showFlag: contractModuleResp.showFlag, completeFlag }
}

/** The titles of the modules that must still be filled in. */
export const findIncompleteModules = (api: Api, contract: Contract): string[] =>
  modulesOf(api, contract.id).filter(module => !isComplete(api, contract, module)).map(({ type }) => moduleTitles[type])
