import type { Area } from '../core/area.ts'
import { changeLogCalls } from './changeLogCalls.ts'
import { memberCalls } from './memberCalls.ts'
import { memberToolCalls } from './memberToolCalls.ts'

export const members: Area = [memberCalls, memberToolCalls, changeLogCalls]
