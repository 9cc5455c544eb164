import type { Area } from '../core/area.ts'
import { bulletinCalls } from './bulletinCalls.ts'
import { infoCalls } from './infoCalls.ts'
import { seedSpaceInfo } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { spaceInfo: ReturnType<typeof seedSpaceInfo> }
}

export const spaceInfo: Area = {
  starts: [bulletinCalls, infoCalls],
  seed: (api, demo) => { demo.spaceInfo = seedSpaceInfo(api, demo) },
}
