/** The stored keys that several areas read and write. A key that one module or one folder of pages owns is declared there. */
import type { SpaceContent, SpaceType, WorkUnit } from '@/api/space'
import type { SpaceCard } from '@/api/spaceCard'
import type { Industry } from '@/api/system'
import type { QueryOf } from '@/platform/pageQueries'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The user has seen the guide pages. */
    isNoFirstLogin: boolean
    /** The version of the privacy prompt that the user agreed to. */
    privacyPrompt: string
    /** Starts the on-device debug console. */
    HFDebugger: boolean
    did: string
    /** The user's permission codes, as the JSON text of a list. */
    userPermissions: string
    /** '0' makes the home page open on its space tab. */
    backIndexFrom: '0' | null
    /** The kind of space that the home page lists. */
    spaceActiveType: SpaceType | string
    /** Set when a contract is opened from outside its space, which must then be loaded and made current. */
    goContractState: 1 | 2
    /** The `SettingsChange` of the space whose home was shown last. The app itself reads it from the space's record. */
    'space-set-status': number
    'channel-vote-id': string
  }

  interface StoredRecords {
    'current-space-data': SpaceContent
    'current-space-details-data': SpaceContent
    /** The work unit that is selected in a project space. */
    'current-pro-unit': WorkUnit
    'current-industry-data': Industry
    'basic-space-info': Pick<SpaceContent, 'id' | 'spaceName' | 'spaceImg'>
    'scan-space-data': QueryOf<'pages/qrcode-page/qrcode-page'>
    cardData: SpaceCard
  }
}
