import type { Area } from '../core/area.ts'
import { equityCalls } from './equityCalls.ts'
import { seedEquity } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { equity: ReturnType<typeof seedEquity> }
}

export const equity: Area = {
  starts: [equityCalls],
  seed: (api, demo) => { demo.equity = seedEquity(api, demo) },
}
