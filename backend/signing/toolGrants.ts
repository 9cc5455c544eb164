import { toFlag, type ContractType } from '@/api/contract'
import { ToolLevel, type ContractTool, type ContractToolAuth } from '@/api/contractModule'
import { SpaceType } from '@/api/space'
import { ToolCode, type ToolGrant } from '@/api/tool'
import type { Contract } from '../contracts/records.ts'
import type { Api } from '../core/api.ts'
import { financeRights, toolsOf } from '../tools/catalogue.ts'

/** A lower organisation must be able to manage its members and to read its own contract. */
const requiredTools: Partial<Record<ContractType, ToolCode[]>> = { CONT_ORG: [ToolCode.ORG_MEMBER_MGMT, ToolCode.ORG_CONTRACT] }

export function withRequiredTools(type: ContractType, grants: ToolGrant[]): ToolGrant[] {
  const missing = requiredTools[type]?.filter(code => !grants.some(({ toolCode }) => toolCode === code)) ?? []
  return [...missing.map(toolCode => ({ toolCode, authKeys: [] })), ...grants]
}

/** The rights within a tool that a contract can grant one by one. */
function rightsOf({ world }: Api, contract: Contract, toolCode: ToolCode): Omit<ContractToolAuth, 'selectedFlag'>[] {
  if (toolCode === ToolCode.CIRCLE_MANAGE) {
    const rootId = world.table('nodes').get(contract.partyaId)?.rootId
    return world.table('circles')
      .filter(({ orgId }) => orgId === rootId)
      .map(({ id, circleName, circleAvatar }) => ({ authKey: String(id), authName: circleName, authIcon: circleAvatar || '/static/leilan/circle-avatar.png' }))
  }
  return toolCode === ToolCode.ENTERPRISE_FINANCE_MGMT ? [...financeRights] : []
}

/** Every tool of party A's kind of space, each marked by whether the contract grants it. */
export function toContractTools(api: Api, contract: Contract): ContractTool[] {
  const { type, terms } = contract
  return toolsOf(type === 'CONT_ENT_JOB' ? SpaceType.ENTERPRISE : SpaceType.ORGANISATION).map(({ toolCode, toolName, toolIcon, introduction }) => {
    const grant = terms.tools.find(granted => granted.toolCode === toolCode)
    return {
      toolCode,
      toolName,
      toolIcon,
      introduction,
      toolLevel: requiredTools[type]?.includes(toolCode) ? ToolLevel.REQUIRED : ToolLevel.OPTIONAL,
      selectedFlag: toFlag(grant),
      toolAuths: rightsOf(api, contract, toolCode).map(right => ({ ...right, selectedFlag: toFlag(grant?.authKeys.includes(right.authKey)) })),
    }
  })
}

interface Choice { toolCode: string, selectedFlag: string, toolAuths?: { authKey: string, selectedFlag: string }[] }

/** Keeps of a user's choice only the tools and rights that the contract offers. */
export function toGrants(api: Api, contract: Contract, choices: Choice[]): ToolGrant[] {
  const grants = toContractTools(api, contract).flatMap(({ toolCode, toolAuths }) => {
    const choice = choices.find(chosen => chosen.toolCode === toolCode && chosen.selectedFlag === 'Y')
    const isChosen = (authKey: string) => choice?.toolAuths?.some(right => right.authKey === authKey && right.selectedFlag === 'Y')
    return choice ? [{ toolCode: toolCode as ToolCode, authKeys: toolAuths.map(({ authKey }) => authKey).filter(isChosen) }] : []
  })
  return withRequiredTools(contract.type, grants)
}
