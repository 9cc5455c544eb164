import { computed, watch } from 'vue'
import type { ContractInfo } from '@/api/contract'
import type { Id } from '@/common/call'
import { onShow } from '@/platform/navigation'
import { useOpenContract } from './useOpenContract'
import { useRecord } from './useRecord'

/** What a page shows of a contract. It is loaded once the contract is open, and again each time the page is shown. */
export function useContractRecord<Record>(contractId: Id | undefined, load: (contract: ContractInfo) => Promise<Record>) {
  const { contract, frame: contractFrame } = useOpenContract(contractId)
  const { record, reload, frame: ownFrame } = useRecord(() => load(contract.value!))

  const reloadIfOpen = () => contract.value && void reload()
  onShow(reloadIfOpen)
  watch(() => !!contract.value, reloadIfOpen)

  /** For `<record-frame v-bind="frame">`. */
  const frame = computed(() => contract.value ? ownFrame.value : { ...contractFrame.value, record: contract.value })
  return { contract, record, reload, frame }
}
