import type { Flag } from '@/api/contract'
import {
  getModuleData,
  saveCharter,
  saveContent,
  saveOrgTargets,
  savePostRules,
  type ContractModule,
  type ModuleData,
  type ModulePlace,
  type ModuleType,
  type OrgTarget,
  type PostRule,
} from '@/api/contractModule'
import { Queues } from '@/common/queues'
import { settleEdit } from '@/common/settleEdit'
import { goBack, whileHere } from '@/platform/navigation'
import { contractStore } from './contractStore'
import { resetAtLogout } from './resetAtLogout'

/** A module is saved whole, so an older save that arrived late would undo a newer one. */
const saves = new Queues()
const running = new Set<Promise<void>>()
// A call that is under way at the sign-out never ends, and the saves after the next sign-in must not wait for it.
resetAtLogout({
  $reset() {
    saves.clear()
    running.clear()
  },
})

interface ModuleEdit<Type extends ModuleType, Content> {
  moduleType: Type
  /** Makes the user's change in the module as it is stored by now, since another party may have saved after he began. */
  change: (newest: ModuleData<Type>) => Content | Promise<Content>
  send: (place: ModulePlace, content: Content, module: ContractModule) => Promise<unknown>
}

async function changeModule<Type extends ModuleType, Content>({ moduleType, change, send }: ModuleEdit<Type, Content>): Promise<void> {
  const stored = contractStore.allModuleData[moduleType]?.contractModuleResp
  if (!stored) throw new Error('合约内容尚未加载，请稍后重试')
  const module = { ...stored } as ContractModule
  const { framePlace } = contractStore
  try {
    await saves.inTurn(moduleType, async () => {
      const newest: unknown = await getModuleData({ id: module.id })
      await send({ contractId: module.contractId, moduleId: module.id }, await change(newest as ModuleData<Type>), module)
    })
  }
  finally {
    await contractStore.announceChange(module, framePlace)
  }
}

/**
 * Saves a module of the open contract. The others are told when the request has ended, after a failure too, so that every screen shows what is stored.
 * It rejects after a failure, and when the module's content hasn't arrived: saving then could only overwrite it unseen.
 */
export function saveModule<Type extends ModuleType, Content>(edit: ModuleEdit<Type, Content>): Promise<void> {
  const saving = changeModule(edit)
  running.add(saving)
  const end = () => running.delete(saving)
  saving.then(end, end)
  return saving
}

/** Waits for the saves that are under way. False if one of them has failed. */
export const areChangesSaved = async (): Promise<boolean> => (await Promise.allSettled([...running])).every(({ status }) => status === 'fulfilled')

/**
 * Finds the text to save. If another party has changed it, the user chooses between the two.
 * `known` holds the texts that are no change by others: the one that the user began from, and those that he has sent since, also when no answer came.
 */
export async function settleText(name: string, known: string[], own: string, stored: string): Promise<string> {
  const start = known.includes(stored) ? stored : known.findLast(text => text !== own) ?? own
  const { text } = await settleEdit({ text: start }, { text: own }, { text: stored }, { names: { [name]: 'text' } })
  // If the sending fails now, the next try doesn't ask again.
  if (text === own) known.push(stored)
  return text
}

export const changeOrgItem = (change: (targets: OrgTarget[]) => OrgTarget[]): Promise<void> => saveModule({
  moduleType: 'ORG_TARGET',
  change: ({ orgTargetRespList }) => change(orgTargetRespList ?? []),
  send: (place, orgTargetRespList) => saveOrgTargets({ ...place, orgTargetRespList }),
})

/** With "N" the module is emptied and hidden. The others hide it only when that has succeeded. */
export const updatePostRule = (change: (rules: PostRule[]) => Partial<PostRule>[], showFlag: Flag = 'Y'): Promise<void> => saveModule({
  moduleType: 'POST_RULE',
  change: ({ postRuleModuleList, showFlag: isShown }) => change(isShown === 'N' ? [] : postRuleModuleList ?? []),
  async send(place, postRuleModuleList, module) {
    await savePostRules({ ...place, postRuleModuleList, showFlag })
    module.showFlag = showFlag
  },
})

/** Saves a text from one of the text pages, and goes back to the contract. `known` is that of `settleText`; the page keeps it for the next try. */
export async function changeDataContent(moduleType: 'CONTENT' | 'CHARTER', known: string[], content: string): Promise<void> {
  const save = moduleType === 'CONTENT' ? saveContent : saveCharter
  known.push(content)
  await whileHere(saveModule({
    moduleType,
    change: ({ contractModuleResp, content: stored = '' }) => settleText(contractModuleResp.title, known, content, stored),
    send: (place, settled) => save({ ...place, content: settled }),
  }))
  goBack()
}
