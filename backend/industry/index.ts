import type { Area } from '../core/area.ts'
import { leadCalls } from './leadCalls.ts'
import { seedTalks } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { industry: ReturnType<typeof seedTalks> }
}

export const industry: Area = {
  starts: [leadCalls],
  seed: (api, demo) => { demo.industry = seedTalks(api) },
}
