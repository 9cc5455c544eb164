import type { Area } from '../core/area.ts'
import { channelCalls } from './channelCalls.ts'
import { memberCalls } from './memberCalls.ts'

/** What people do with the channels of their spaces. The channels themselves are records of the spaces. */
export const channels: Area = [channelCalls, memberCalls]
