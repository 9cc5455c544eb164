import { computed, shallowRef } from 'vue'

/**
 * A module's list that is saved whole at every change. A change shows at once, and the next one builds on it.
 * When the last save has ended the stored list shows again, so a change that was refused disappears.
 */
export function useModuleList<Item>(stored: () => Item[], save: (items: Item[]) => Promise<void>) {
  const unsaved = shallowRef<Item[]>()
  const items = computed(() => unsaved.value ?? stored())

  async function change(next: Item[]): Promise<void> {
    unsaved.value = next
    try {
      await save(next)
    }
    finally {
      if (unsaved.value === next) unsaved.value = undefined
    }
  }

  return { items, change }
}
