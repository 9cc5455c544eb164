import type { Area } from '../core/area.ts'
import { holderCalls } from './holderCalls.ts'
import { ratioCalls } from './ratioCalls.ts'
import { ruleCalls } from './ruleCalls.ts'
import { seedPositions } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { positions: ReturnType<typeof seedPositions> }
}

export const positions: Area = {
  starts: [ruleCalls, ratioCalls, holderCalls],
  seed: (api, demo) => { demo.positions = seedPositions(api, demo) },
}
