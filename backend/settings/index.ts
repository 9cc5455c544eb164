/*
 * Joins the settings calls and the listener for ended votes.
 */
import type { Area } from '../core/area.ts'
import { followSettingsVotes } from './changes.ts'
import { settingsCalls } from './settingsCalls.ts'

export const settings: Area = [settingsCalls, followSettingsVotes]
