import type { Area } from '../core/area.ts'
import { albumCalls } from './albumCalls.ts'
import { feedCalls } from './feedCalls.ts'
import { leadCalls } from './leadCalls.ts'
import { leadReviewStandIn } from './leads.ts'
import { seedIndustry } from './seed.ts'
import { shareLinks } from './shareLinks.ts'
import { leadTalks } from './talks.ts'

declare module '../core/area.ts' {
  interface Demo { industry: ReturnType<typeof seedIndustry> }
}

export const industry: Area = {
  starts: [leadCalls, leadReviewStandIn, leadTalks, feedCalls, albumCalls, shareLinks],
  seed: (api, demo) => { demo.industry = seedIndustry(api, demo) },
}
