import type { ContractInfo } from '@/api/contract'
import { findModule, type ModuleType, type Subject } from '@/api/contractModule'

const nobody: Subject = { partyaTag: '', partybTag: '', partyaTitle: '', partybTitle: '', partyaMemberList: [], partybMemberList: [] }

/** What the modules of a loaded contract hold. A module that it lacks counts as empty. */
export function readContents(contract: ContractInfo) {
  const read = <Type extends ModuleType>(type: Type) => findModule(contract, type)?.moduleCommonResp
  return {
    subject: { ...nobody, ...read('SUBJECT') },
    text: read('CONTENT')?.content ?? '',
    charter: read('CHARTER')?.content ?? '',
    amount: read('CONTRACT_AMOUNT'),
    targets: read('ORG_TARGET')?.orgTargetRespList ?? [],
    shares: read('EQUITY_DIST')?.proEquityDistributionList ?? [],
    posts: read('POST')?.proPostRespList ?? [],
    grantedTools: read('TOOL')?.toolRespListModule?.filter(({ selectedFlag }) => selectedFlag === 'Y') ?? [],
    rules: read('POST_RULE')?.postRuleModuleList ?? [],
  }
}
