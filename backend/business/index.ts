import type { Area } from '../core/area.ts'
import { categoryCalls } from './categoryCalls.ts'
import { entityCalls } from './entityCalls.ts'
import { followCreators } from './opportunities.ts'
import { opportunityCalls } from './opportunityCalls.ts'
import { projectInfoCalls } from './projectInfoCalls.ts'
import { reviewStandIns } from './reviewStandIns.ts'
import { opportunityTalks } from './talks.ts'

export const business: Area = [categoryCalls, entityCalls, opportunityCalls, followCreators, projectInfoCalls, opportunityTalks, reviewStandIns]
