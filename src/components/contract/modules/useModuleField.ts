import { computed, onScopeDispose, ref, watch } from 'vue'
import type { ContractModule } from '@/api/contractModule'
import { tellFailure } from '@/common/failures'
import { showToast } from '@/platform/feedback'
import { endTyping, isKeyboardOpen } from '@/platform/keyboard'
import { onHide, usePage } from '@/platform/navigation'
import { fieldSaves, tellTooLate, TOLD_TOO_LATE } from '@/store/contractSaves'
import { contractStore } from '@/store/contractStore'
import { isInSaving } from '@/store/modulesInSaving'

/** Whether a module can be changed here and now: the contract is being drafted, the module has arrived, and nobody else is editing it. */
export const isModuleOpen = ({ moduleType, editIng }: ContractModule): boolean =>
  !contractStore.isDisabled && !editIng && !!contractStore.allModuleData[moduleType]

let footerTimer = 0
/** While a field has the focus, the footer is hidden. If it came back at once, it would lie under the tap that leaves the field. */
function setTyping(isTyping: boolean) {
  clearTimeout(footerTimer)
  if (isTyping) contractStore.inputState = true
  else footerTimer = window.setTimeout(() => { contractStore.inputState = false }, 200)
}

interface ModuleField {
  module: () => ContractModule
  /** The text as it is stored. */
  stored: () => string
  /** Answers why a text can't be saved. The stored one then takes its place. */
  refuse?: (text: string) => string | undefined
  /** `known` holds the texts that may stand there without another party's doing: the one that the user began from, and all that he has sent since. */
  save: (text: string, known: string[]) => Promise<unknown>
}

/**
 * A text field inside a module: `<text-area v-model="field.text.value" v-bind="field.attributes.value">`.
 * It holds the module's lock while it has the focus and saves when it loses it. What the user has typed stays in it until it is stored:
 * no reload replaces it, and after a failure it is saved when the field is left again.
 */
export function useModuleField({ module, stored, refuse, save }: ModuleField) {
  /** What the user has typed, until it is stored or given up. */
  const draft = ref<string>()
  /** The draft waits for another chance to be saved: a save has failed, or the field was closed before one could begin. */
  const isWaiting = ref(false)
  let known: string[] = []
  /** What stands in the contract, or will once the last save has ended. */
  let last: { text: string, state: 'saving' | 'stored' | 'failed' } = { text: '', state: 'stored' }
  /** The user knows that his text isn't in the contract that the parties confirm. */
  let isTold = false
  let hasFocus = false

  const isOpen = computed(() => isModuleOpen(module()))
  const text = computed({
    // While the parties look at the finished text, nothing else may be seen.
    get: () => (contractStore.isDisabled ? undefined : draft.value) ?? stored(),
    set(typed) {
      if (draft.value === undefined) {
        last = { text: stored(), state: 'stored' }
        known = [last.text]
      }
      draft.value = typed
    },
  })

  /** The field shows the stored text again. */
  function endDraft() {
    draft.value = undefined
    isWaiting.value = false
  }

  async function saveDraft() {
    const typed = draft.value
    if (typed === undefined) return
    const isUnsent = typed !== last.text || last.state === 'failed'
    if (isUnsent && !isOpen.value) return void (isWaiting.value = true)
    if (isUnsent) {
      const reason = refuse?.(typed)
      if (reason) {
        showToast(reason)
        if (last.state === 'stored') endDraft()
        else draft.value = last.text
        return
      }
      const own: typeof last = last = { text: typed, state: 'saving' }
      known.push(typed)
      isWaiting.value = false
      try {
        await save(typed, known)
        own.state = 'stored'
      }
      catch (error) {
        own.state = 'failed'
        isTold = error === TOLD_TOO_LATE
        if (own === last) isWaiting.value = true
        tellFailure(error)
      }
    }
    if (last.state === 'stored' && draft.value === last.text && !hasFocus) endDraft()
  }

  function handleFocus() {
    if (!isOpen.value) return
    hasFocus = true
    setTyping(true)
    contractStore.takeLock(module())
  }

  function handleBlur() {
    if (!hasFocus) return
    hasFocus = false
    setTyping(false)
    void saveDraft()
    contractStore.releaseLock()
  }

  // A field that is closed, covered or removed while it has the focus gets no blur event.
  watch(isOpen, () => {
    if (isOpen.value) {
      isTold = false
      return
    }
    if (hasFocus && module().editIng) showToast('对方正在编辑该组件')
    handleBlur()
    const { openId, contractObj } = contractStore
    // If only the answer was lost, the contract holds his text.
    if (isWaiting.value && draft.value !== stored() && !isTold && openId && contractObj.sts !== 'EDITING') tellTooLate(module())
  })
  // Who has closed the keyboard is done. Else the footer would stay hidden, and the module locked.
  watch(isKeyboardOpen, () => {
    if (hasFocus && !isKeyboardOpen.value) endTyping()
  })
  onHide(() => {
    if (hasFocus) endTyping()
    handleBlur()
    void saveDraft()
  })
  const page = usePage()
  fieldSaves.add(saveDraft)
  onScopeDispose(() => {
    fieldSaves.delete(saveDraft)
    handleBlur()
    // Another party has removed what the user was writing in. Whoever removes it himself gives his words up.
    const isRemoved = page.isShown && !contractStore.isDisabled && !isInSaving('id', module().id)
    if (isRemoved && isWaiting.value) save(draft.value!, known).catch(tellFailure)
  })

  /** What stands in the field isn't in the contract. */
  const isUnsaved = computed(() => isWaiting.value && text.value !== stored())
  // A closed field has a colour of its own, which the exclamation mark overrides.
  const attributes = computed(() => ({ class: isUnsaved.value && 'text-danger-deep!', disabled: !isOpen.value, onFocus: handleFocus, onBlur: handleBlur }))
  return { text, isOpen, attributes }
}
