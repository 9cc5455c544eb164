import type { Area } from '../core/area.ts'
import { followSettingsVotes } from './changes.ts'
import { seedSettings } from './seed.ts'
import { settingsCalls } from './settingsCalls.ts'

declare module '../core/area.ts' {
  interface Demo { settings: ReturnType<typeof seedSettings> }
}

export const settings: Area = {
  starts: [settingsCalls, followSettingsVotes],
  seed: (api, demo) => { demo.settings = seedSettings(api, demo) },
}
