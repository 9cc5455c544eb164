import type { Area } from '../core/area.ts'
import { bulletinCalls } from './bulletinCalls.ts'
import { infoCalls } from './infoCalls.ts'

export const spaceInfo: Area = [bulletinCalls, infoCalls]
