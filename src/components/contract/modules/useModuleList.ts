import { computed, shallowRef } from 'vue'

/**
 * A module's list that is saved whole at every change. A change is a function of the list: it shows at once,
 * and `save` makes it again in the list as it is stored by then.
 * When the last save has ended the stored list shows again, so a change that was refused disappears.
 */
export function useModuleList<Item>(stored: () => Item[], save: (edit: (items: Item[]) => Item[]) => Promise<void>) {
  const unsaved = shallowRef<Item[]>()
  const items = computed(() => unsaved.value ?? stored())

  /** `store` saves a change that may have to ask the user first. */
  async function change(edit: (items: Item[]) => Item[], store = () => save(edit)): Promise<void> {
    const next = edit(items.value)
    unsaved.value = next
    try {
      await store()
    }
    finally {
      if (unsaved.value === next) unsaved.value = undefined
    }
  }

  return { items, change }
}
