import type { Area } from '../core/area.ts'
import { changeLogCalls } from './changeLogCalls.ts'
import { memberToolCalls } from './memberToolCalls.ts'
import { seedMemberChanges } from './seed.ts'

export const members: Area = {
  starts: [memberToolCalls, changeLogCalls],
  seed: seedMemberChanges,
}
