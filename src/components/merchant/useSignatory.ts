import { computed, reactive, watch } from 'vue'
import { SignatoryType, type Merchant, type MerchantSignatory } from '@/api/merchant'
import { findBusinessSignatoryFault } from '@/api/receivingRules'
import { toFields } from '@/common/fields'
import { showToast } from '@/platform/feedback'

/** The merchant's record or an extract of it. It is sent along with the signatory. */
export type SignatorySeed = Pick<Merchant, 'legalName' | 'legalCertNo' | 'legalNameDesensitize' | 'legalCertNoDesensitize'>

/** The signatory of a receiving business. `getFormer` gives the one of the application that is being corrected. */
export function useSignatory(getSeed: () => SignatorySeed | undefined, getFormer: () => MerchantSignatory | undefined) {
  const signatory = reactive<MerchantSignatory>({ type: SignatoryType.LEGAL, name: '', certNo: '', mobileNo: '' })
  const fields = toFields(signatory)

  watch(getFormer, (former) => {
    if (former) Object.assign(signatory, { type: former.type, name: former.name, certNo: former.certNo, mobileNo: former.mobileNo })
  }, { immediate: true })

  /** For `<signatory-rows v-bind="rows">`. */
  const rows = computed(() => ({
    fields,
    legalName: getSeed()?.legalNameDesensitize ?? '',
    legalCertNo: getSeed()?.legalCertNoDesensitize ?? '',
    phoneOwner: SignatoryType.CONTACT,
  }))

  /** The record to send. When something is wrong with it, the user is told and there is none. */
  function check(): MerchantSignatory | undefined {
    const seed = getSeed()
    const signUserInfo = { ...seed, ...signatory }
    if (signatory.type === SignatoryType.LEGAL) {
      signUserInfo.name = seed?.legalName ?? ''
      signUserInfo.certNo = seed?.legalCertNo ?? ''
    }
    const fault = findBusinessSignatoryFault(signUserInfo)
    if (!fault) return signUserInfo
    showToast(fault)
  }

  return { rows, check }
}
