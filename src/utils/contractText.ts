import type { ContractModule } from '@/api/contractModule'
import { endTyping } from '@/platform/keyboard'
import { openPage } from '@/platform/navigation'
import { getRecord, getStorage, removeStorage, setRecord, setStorage } from '@/platform/storage'
import { toFrameModule } from '@/store/contractFrames'
import { contractStore } from '@/store/contractStore'

/** The way into the page on which a module's text is written, and out of it. The module is locked for the others in between. */

export type TextModuleType = 'CONTENT' | 'CHARTER'

declare module '@/platform/storage' {
  interface StoredValues { editIngStatus: 1 }
  interface StoredRecords { editIngData: ReturnType<typeof toFrameModule> }
}

export async function openTextEditor(module: ContractModule): Promise<void> {
  // A field that still has the focus must give its own lock back before the next one is taken.
  endTyping()
  setStorage('editIngStatus', 1)
  setRecord('editIngData', toFrameModule(module))
  contractStore.takeLock(module)
  const page = await openPage('pages/text-edit/text-edit', { moduleType: module.moduleType as TextModuleType })
  if (!page) closeTextEditor()
}

/** The contract whose text was being written when the app was restarted on that page. */
export const findEditedContractId = (): number | undefined => getStorage('editIngStatus') ? getRecord('editIngData').contractId : undefined

export function closeTextEditor(): void {
  contractStore.releaseLock()
  removeStorage('editIngStatus')
  removeStorage('editIngData')
}
