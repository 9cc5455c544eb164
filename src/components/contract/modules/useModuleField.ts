import { computed, onScopeDispose, ref, watch } from 'vue'
import type { ContractModule } from '@/api/contractModule'
import { tellFailure } from '@/common/failures'
import { showToast } from '@/platform/feedback'
import { endTyping } from '@/platform/keyboard'
import { onHide } from '@/platform/navigation'
import { contractStore } from '@/store/contractStore'

/** Whether a module can be changed here and now: the contract is being drafted, the module has arrived, and nobody else is editing it. */
export const isModuleOpen = ({ moduleType, editIng }: ContractModule): boolean =>
  !contractStore.isDisabled && !editIng && !!contractStore.allModuleData[moduleType]

interface ModuleField {
  module: () => ContractModule
  /** The text as it is stored. */
  stored: () => string
  /** Starts the save, or tells why the text is refused and saves nothing. `from` is the text that the user began from. */
  save: (text: string, from: string) => unknown
}

/**
 * A text field inside a module: `<text-area v-model="field.text.value" v-bind="field.attributes.value">`.
 * It holds the module's lock while it has the focus and saves when it loses it. A reload never replaces what is being typed.
 */
export function useModuleField({ module, stored, save }: ModuleField) {
  /** What the user has typed, until it is stored or given up. */
  const draft = ref<string>()
  let from = ''
  let hasFocus = false

  const isOpen = computed(() => isModuleOpen(module()))
  const text = computed({ get: () => draft.value ?? stored(), set: (typed) => { draft.value = typed } })

  function handleFocus() {
    if (!isOpen.value) return
    hasFocus = true
    contractStore.inputState = true
    if (draft.value === undefined) {
      from = stored()
      draft.value = from
    }
    contractStore.takeLock(module())
  }

  async function handleBlur() {
    if (!hasFocus) return
    hasFocus = false
    contractStore.inputState = false
    const typed = draft.value!
    const saving = isOpen.value && typed !== from ? save(typed, from) : undefined
    contractStore.releaseLock()
    await Promise.resolve(saving).catch(tellFailure)
    if (!hasFocus && draft.value === typed) draft.value = undefined
  }

  // A field that is closed, covered or removed while it has the focus gets no blur event.
  watch(isOpen, () => {
    if (isOpen.value || !hasFocus) return
    if (module().editIng) showToast('对方正在编辑该组件')
    void handleBlur()
  })
  onHide(() => {
    if (hasFocus) endTyping()
    void handleBlur()
  })
  onScopeDispose(handleBlur)

  const attributes = computed(() => ({ disabled: !isOpen.value, onFocus: handleFocus, onBlur: handleBlur }))
  return { text, isOpen, attributes }
}
