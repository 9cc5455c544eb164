import type { Area } from '../core/area.ts'
import { motionCalls } from './motionCalls.ts'
import { opinionCalls } from './opinionCalls.ts'
import { seedGovernance } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { governance: ReturnType<typeof seedGovernance> }
}

export const governance: Area = {
  starts: [motionCalls, opinionCalls],
  seed: (api, demo) => { demo.governance = seedGovernance(api, demo) },
}
