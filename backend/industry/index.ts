import type { Area } from '../core/area.ts'
import { leadCalls } from './leadCalls.ts'
import { seedIndustry } from './seed.ts'
import { shareLinks } from './shareLinks.ts'
import { industryTalks } from './talks.ts'

declare module '../core/area.ts' {
  interface Demo { industry: ReturnType<typeof seedIndustry> }
}

export const industry: Area = {
  starts: [leadCalls, industryTalks, shareLinks],
  seed: (api, demo) => { demo.industry = seedIndustry(api, demo) },
}
