import { computed, ref, type WritableComputedRef } from 'vue'
import { tellFailure } from '@/common/failures'

/**
 * A switch whose value the back end keeps. It turns at once, and its changes are sent in the order of the taps.
 * Once all are answered it shows `getSaved` again, so `save` must update that value, and a refused change turns back.
 * After a lost answer only a reload can tell whether the change was stored.
 */
export function useSavedSwitch(
  getSaved: () => boolean | undefined,
  save: (isOn: boolean) => Promise<unknown>,
  reload: () => Promise<unknown>,
): WritableComputedRef<boolean> {
  const wanted = ref<boolean>()
  let lastChange: Promise<unknown> = Promise.resolve()

  async function change(isOn: boolean) {
    wanted.value = isOn
    const own = lastChange = lastChange.then(() => save(isOn)).catch(async (reason) => {
      tellFailure(reason)
      await reload()
    })
    await own
    if (own === lastChange) wanted.value = undefined
  }

  return computed({ get: () => wanted.value ?? !!getSaved(), set: isOn => void change(isOn) })
}
