import type { GovernanceModel, SpaceType } from '@/api/space'
import type { CharterTemplate, SettingName } from '@/api/spaceSettings'
import type { Row } from '../core/world.ts'
import type { Space } from '../spaces/records.ts'

declare module '../core/world.ts' {
  interface Tables {
    settingsChanges: SettingsChangeRecord
    charterTemplates: CharterTemplate & { kind: SpaceType }
  }
}

declare module '../core/events.ts' {
  interface Events {
    /** A change has taken effect. */
    settingsChanged: { space: Space }
  }
}

/** The fields of a space that its members change together. */
export type StoredSettings = Pick<Space, 'governanceModel' | 'accessRule' | 'approverIds' | 'regulation' | 'isDataShared'>

/** One proposed change. If it was put to a vote, `voteOn` finds that by the record's id. */
export interface SettingsChangeRecord extends Row {
  spaceId: number
  byId: number
  createTime: number
  modelInForce: GovernanceModel
  proposed: StoredSettings
  changedNames: SettingName[]
}
