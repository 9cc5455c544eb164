import type { Area } from '../core/area.ts'
import { changeLogCalls } from './changeLogCalls.ts'
import { memberToolCalls } from './memberToolCalls.ts'

export const members: Area = [memberToolCalls, changeLogCalls]
