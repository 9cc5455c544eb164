import type { Area } from '../core/area.ts'
import { categoryCalls } from './categoryCalls.ts'
import { entityCalls } from './entityCalls.ts'
import { opportunityCalls } from './opportunityCalls.ts'
import { projectInfoCalls } from './projectInfoCalls.ts'
import { reviewStandIns } from './reviewStandIns.ts'
import { seedBusiness } from './seed.ts'
import { opportunityTalks } from './talks.ts'

declare module '../core/area.ts' {
  interface Demo { business: ReturnType<typeof seedBusiness> }
}

/** What a project space shows of itself: its trading opportunities, its economy entity and its project information. */
export const business: Area = {
  starts: [categoryCalls, entityCalls, opportunityCalls, projectInfoCalls, opportunityTalks, reviewStandIns],
  seed: (api, demo) => { demo.business = seedBusiness(api, demo) },
}
