import type { Area } from '../core/area.ts'
import { categoryCalls } from './categoryCalls.ts'
import { entityCalls } from './entityCalls.ts'
import { opportunityCalls } from './opportunityCalls.ts'
import { projectInfoCalls } from './projectInfoCalls.ts'
import { reviewStandIns } from './reviewStandIns.ts'
import { opportunityTalks } from './talks.ts'

export const business: Area = [categoryCalls, entityCalls, opportunityCalls, projectInfoCalls, opportunityTalks, reviewStandIns]
