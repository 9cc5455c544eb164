import type { Area } from '../core/area.ts'
import { motionCalls } from './motionCalls.ts'
import { opinionCalls } from './opinionCalls.ts'

export const governance: Area = [motionCalls, opinionCalls]
