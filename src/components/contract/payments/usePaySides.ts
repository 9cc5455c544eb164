import { computed } from 'vue'
import type { Party } from '@/api/contractMember'
import { findModule } from '@/api/contractModule'
import { contractStore } from '@/store/contractStore'

/** The paying and the receiving side of the open contract, and which of them the user represents. */
export function usePaySides() {
  const payer = computed(() => findModule(contractStore.contractObj, 'CONTRACT_AMOUNT')?.moduleCommonResp?.payer)
  const payee = computed<Party>(() => payer.value === 'PARTY_A' ? 'PARTY_B' : 'PARTY_A')

  const represents = (party: Party) => party === 'PARTY_A' ? contractStore.isPartyA : contractStore.isPartyB
  const enterpriseOf = (party?: Party) => party === 'PARTY_A' ? contractStore.contractObj.partyaEntId : contractStore.contractObj.partybEntId

  return {
    isPayerOperator: computed(() => !!payer.value && represents(payer.value)),
    isReceiverOperator: computed(() => !!payer.value && represents(payee.value)),
    payEntId: computed(() => enterpriseOf(payer.value)),
    revenueEntId: computed(() => enterpriseOf(payee.value)),
    payeeTitle: computed(() => payee.value === 'PARTY_A' ? contractStore.getPartyaTitle : contractStore.getPartybTitle),
  }
}
