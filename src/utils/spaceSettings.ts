import type { SpaceSettings } from '@/api/spaceSettings'
import type { Id } from '@/common/call'
import { openPage } from '@/platform/navigation'
import { getStorage, setStorage } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The change record that the settings page shows in its mode RECORD. */
    'space-set-id': Id
  }
  interface StoredRecords { 'space-set-interface-original-data': SpaceSettings }
}

/** What the settings page shows: the settings to edit, a proposed change with its vote, or a past change. */
export const SettingsMode = { EDIT: 0, VOTE: 1, RECORD: 2 } as const
export type SettingsMode = typeof SettingsMode[keyof typeof SettingsMode]

/** The mode is stored as a number by some writers and as a text by others. */
export const getSettingsMode = () => Number(getStorage('space-set-status') ?? 0) as SettingsMode

/** Opens the settings of the current space: for editing, or with the vote on a pending change. */
export function openSettings(isChangePending: boolean) {
  setStorage('space-set-status', isChangePending ? '1' : '0')
  return openPage('pages/space-set/space-set')
}

export function openChangeRecord(id: Id) {
  setStorage('space-set-status', '2')
  setStorage('space-set-id', id)
  return openPage('pages/space-set/space-set')
}
