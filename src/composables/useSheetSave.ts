import type { Ref } from 'vue'
import { useAction } from './useAction'

/** Takes what was chosen in a sheet. If it fails or answers `false`, the sheet stays open with its values. */
export type Save<Value> = (value: Value) => unknown

/** The action of a sheet's main button: it saves once, however often it is tapped, and then closes the sheet. */
export function useSheetSave<Args extends unknown[]>(sheet: Readonly<Ref<{ close: () => void } | null>>, save: (...args: Args) => unknown) {
  return useAction(async (...args: Args) => {
    if (await save(...args) !== false) sheet.value?.close()
  })
}
