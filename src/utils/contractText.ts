import type { ContractModule } from '@/api/contractModule'
import { endTyping } from '@/platform/keyboard'
import { openPage } from '@/platform/navigation'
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
