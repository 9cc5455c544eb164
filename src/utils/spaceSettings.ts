import { SettingsChange } from '@/api/space'
import type { Id } from '@/common/call'
import { openPage } from '@/platform/navigation'
import type { QueryArgument } from '@/platform/pageQueries'
import { getCurrentSpace, setCurrentSpace } from '@/store/currentSpace'

/** Tells the current space's record whether a change of its settings is being voted on. The settings page then shows that vote. */
export const markSettings = (isModify?: number) => setCurrentSpace({ ...getCurrentSpace(), isModify })

/** Opens the vote on changed settings of the current space. */
export function openVotedSettings(...query: QueryArgument<'pages/space-set/space-set'>) {
  markSettings(SettingsChange.PENDING)
  return openPage('pages/space-set/space-set', ...query)
}

/** Opens a past change of the current space's settings. */
export const openChangeRecord = (recordId: Id) => openPage('pages/space-set/space-set', { recordId })
