import type { Flag } from '@/api/contract'
import {
  saveCharter,
  saveContent,
  saveOrgTargets,
  savePostRules,
  type ContractModule,
  type ModulePlace,
  type ModuleType,
  type OrgTarget,
  type PostRule,
} from '@/api/contractModule'
import { Queues } from '@/common/queues'
import { goBack, whileHere } from '@/platform/navigation'
import { contractStore } from './contractStore'

/** A module is saved whole, so an older save that arrived late would undo a newer one. */
const saves = new Queues()

/**
 * Saves a module of the open contract. The others are told when the request has ended, after a failure too, so that every screen shows what is stored.
 * It rejects after a failure, and when the module's content hasn't arrived: saving then could only overwrite it unseen.
 */
export async function saveModule(moduleType: ModuleType, save: (place: ModulePlace, module: ContractModule) => Promise<unknown>): Promise<void> {
  const stored = contractStore.allModuleData[moduleType]?.contractModuleResp
  if (!stored) throw new Error('合约内容尚未加载，请稍后重试')
  const module = { ...stored }
  const { framePlace } = contractStore
  try {
    await saves.inTurn(moduleType, () => save({ contractId: module.contractId, moduleId: module.id }, module))
  }
  finally {
    await contractStore.announceChange(module, framePlace)
  }
}

export const changeOrgItem = (orgTargetRespList: OrgTarget[]): Promise<void> =>
  saveModule('ORG_TARGET', place => saveOrgTargets({ ...place, orgTargetRespList }))

/** With "N" the module is emptied and hidden. The others hide it only when that has succeeded. */
export const updatePostRule = (postRuleModuleList: Partial<PostRule>[], showFlag: Flag = 'Y'): Promise<void> =>
  saveModule('POST_RULE', async (place, module) => {
    await savePostRules({ ...place, postRuleModuleList, showFlag })
    module.showFlag = showFlag
  })

/** Saves a text from one of the text pages, and goes back to the contract. */
export async function changeDataContent(moduleType: 'CONTENT' | 'CHARTER', content: string): Promise<void> {
  const save = moduleType === 'CONTENT' ? saveContent : saveCharter
  await whileHere(saveModule(moduleType, place => save({ ...place, content })))
  goBack()
}
