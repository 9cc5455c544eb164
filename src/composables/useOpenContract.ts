import { computed, ref } from 'vue'
import type { ContractInfo } from '@/api/contract'
import type { Id } from '@/common/call'
import { findRefusal, tellWhileHere } from '@/common/failures'
import { isSame } from '@/common/isSame'
import { onShow, onUnload, pageStack, usePage, type OpenedPage } from '@/platform/navigation'
import { contractStore } from '@/store/contractStore'

const contractIdOfPage = new WeakMap<OpenedPage, Id | undefined>()

/**
 * Keeps a page's contract open in the store for as long as the page lives.
 * A page above may open another contract, so it is opened again when the page shows.
 */
export function useOpenContract(id: Id | undefined) {
  contractIdOfPage.set(usePage(), id)
  const isOpen = () => !!id && isSame(contractStore.openId, id)
  /** Null when the page names no contract, or one that doesn't exist any more. */
  const contract = computed(() => {
    if (!id || (isOpen() && contractStore.isGone)) return null
    return isOpen() && contractStore.contractObj.id ? contractStore.contractObj as ContractInfo : undefined
  })
  const failed = ref(false)
  const failedText = ref<string>()

  async function load() {
    const tell = tellWhileHere()
    failed.value = false
    try {
      await contractStore.openContract(id!)
    }
    catch (error) {
      tell(error)
      failed.value = true
      failedText.value = findRefusal(error)
    }
  }

  onShow((isRenewal) => {
    if (contract.value === undefined) void load()
    else if (isRenewal && isOpen()) void contractStore.reload()
  })
  onUnload(() => {
    const isNeededBelow = pageStack.some(page => isSame(contractIdOfPage.get(page), id))
    if (isOpen() && !isNeededBelow) contractStore.closeContract()
  })

  /** For `<record-frame v-bind="frame">`. */
  const frame = computed(() => ({
    record: contract.value,
    failed: failed.value,
    failedText: failedText.value,
    goneText: '合约不存在',
    onRetry: () => void load(),
  }))
  return { contract, frame }
}
