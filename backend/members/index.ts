import type { Area } from '../core/area.ts'
import { changeLogCalls } from './changeLogCalls.ts'
import { memberCalls } from './memberCalls.ts'
import { memberToolCalls } from './memberToolCalls.ts'

/** Who is in a space, and the tool that changes it. */
export const members: Area = [memberCalls, memberToolCalls, changeLogCalls]
