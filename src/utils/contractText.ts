import { saveCharter, saveContent, type ContractModule } from '@/api/contractModule'
import { settleText } from '@/common/settleEdit'
import { endTyping } from '@/platform/keyboard'
import { goBack, openPage, whileHere } from '@/platform/navigation'
import { saveModule } from '@/store/contractSaves'
import { contractStore } from '@/store/contractStore'

export type TextModuleType = 'CONTENT' | 'CHARTER'

/** Opens the page on which a module's text is written. The module is locked for the others until that page or the app is left. */
export async function openTextEditor(module: ContractModule): Promise<void> {
  // A field that still has the focus must give its own lock back before the next one is taken.
  endTyping()
  contractStore.takeLock(module)
  const { contractId, moduleType } = module as ContractModule<TextModuleType>
  const page = await openPage('pages/text-edit/text-edit', { contractId, moduleType })
  if (!page) contractStore.releaseLock()
}

/** Saves a text from one of the text pages, and goes back to the contract. `known` is that of `settleText`; the page keeps it for the next try. */
export async function changeDataContent(moduleType: TextModuleType, known: string[], content: string): Promise<void> {
  known.push(content)
  await whileHere(saveModule({
    moduleType,
    change: async ({ contractModuleResp, content: stored = '' }, read) =>
      ({ content: await settleText(contractModuleResp.title, known, content, stored, async () => (await read()).content ?? '') }),
    send: moduleType === 'CONTENT' ? saveContent : saveCharter,
  }))
  goBack()
}
