import { onScopeDispose, watch, type ShallowRef } from 'vue'
import { topPage, usePage } from '@/platform/navigation'
import type { ContractDialog } from '@/store/contractDialogs'
import { contractStore } from '@/store/contractStore'

type Sheet = Readonly<ShallowRef<{ open: () => void, close: () => void } | null>>

/** Lets a `kz-popup` follow a flag of the contract store. Bind the result to the popup, so that every way of closing clears the flag. */
export function useFlagSheet(flag: ContractDialog, sheet: Sheet, onOpen?: () => void) {
  const page = usePage()
  watch(() => contractStore[flag], (isSet) => {
    if (!isSet) return sheet.value?.close()
    // The same contract's channel can stand in the page stack twice, and both pages see the flag.
    if (page !== topPage()) return
    onOpen?.()
    sheet.value?.open()
  })
  const clear = () => { contractStore[flag] = false }
  onScopeDispose(clear)
  return { onClose: clear, onCloseIcon: clear }
}
