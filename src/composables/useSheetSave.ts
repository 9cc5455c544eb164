import type { Ref } from 'vue'
import { useAction } from './useAction'

/** Takes what was chosen in a sheet. If it fails or answers `false`, the sheet stays open with its values. */
export type Save<Value> = (value: Value) => unknown

interface Sheet { close: () => void, sendUntil: (answer: Promise<unknown>) => void }

/**
 * The action of a sheet's main button: it saves once, however often it is tapped, and then closes the sheet.
 * Meanwhile the sheet takes no input, since a correction would be lost. Only a choice that is made by the tap itself can be followed by another.
 */
export function useSheetSave<Args extends unknown[]>(sheet: Readonly<Ref<Sheet | null>>, save: (...args: Args) => unknown) {
  return useAction(async (...args: Args) => {
    const answer = (async () => save(...args))()
    if (!args.length) sheet.value?.sendUntil(answer)
    if (await answer !== false) sheet.value?.close()
  })
}
