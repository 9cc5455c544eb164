import { toFlag, type ContractInfo, type ContractType } from '@/api/contract'
import type { ModuleType } from '@/api/contractModule'
import { modulesOf, toModule } from '../contracts/modules.ts'
import type { Contract } from '../contracts/records.ts'
import { formatIfSet, formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { toModuleContent } from './moduleContents.ts'

const sourceTypes: Record<ContractType, ContractInfo['sourceType']> = {
  CONT_PRO: 'PRO',
  CONT_ORG: 'ORG',
  CONT_ORG_JOB: 'ORG',
  CONT_ENT_JOB: 'ENT',
  CONT_INDUSTRY: 'ENT',
}

/** A contract as the app is told it. Only the modules for which `hasContent` holds bring their content along. */
export function toContractInfo(api: Api, contract: Contract, hasContent: (type: ModuleType) => boolean = () => true): ContractInfo {
  const { id, type, name, contNo, sts, sourceId, partyaId, partybId, partyaEntId, partybEntId, channelId, groupId, signTime } = contract
  const nodes = api.world.table('nodes')
  return {
    id,
    contNo,
    contName: name,
    prefixTitle: '',
    contType: type,
    sts,
    signedFlag: toFlag(contract.isSigned),
    caFlag: toFlag(type === 'CONT_PRO'),
    createTime: formatTime(contract.createTime),
    endSignTime: formatIfSet(signTime),
    sourceType: sourceTypes[type],
    sourceId,
    partyaId,
    partyaEntId,
    partyaSpaceId: nodes.get(partyaId)!.spaceId,
    partybId,
    partybEntId,
    partybSpaceId: nodes.get(partybId)?.spaceId,
    channelId,
    channelInfo: { id: channelId, groupId, channelName: name, rootOpeId: sourceId },
    contractModuleList: modulesOf(api, id).map(module => ({
      ...toModule(contract, module),
      moduleCommonResp: hasContent(module.type) ? toModuleContent(api, contract, module) : undefined,
    })),
  }
}
