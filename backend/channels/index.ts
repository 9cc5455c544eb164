import type { Area } from '../core/area.ts'
import { channelCalls } from './channelCalls.ts'
import { memberCalls } from './memberCalls.ts'

export const channels: Area = [channelCalls, memberCalls]
