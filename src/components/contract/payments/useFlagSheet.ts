import { onScopeDispose, watch, type ShallowRef } from 'vue'
import type { ContractDialog } from '@/store/contractDialogs'
import { contractStore } from '@/store/contractStore'

/** Lets a `kz-popup` follow a flag of the contract store. Bind the result to the popup, so that every way of closing clears the flag. */
export function useFlagSheet(flag: ContractDialog, sheet: Readonly<ShallowRef<{ open: () => void, close: () => void } | null>>) {
  watch(() => contractStore[flag], isShown => isShown ? sheet.value?.open() : sheet.value?.close())
  const clear = () => { contractStore[flag] = false }
  onScopeDispose(clear)
  return { onClose: clear, onCloseIcon: clear }
}
