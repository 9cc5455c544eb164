import type { Area } from '../core/area.ts'
import { joiningCalls } from './joiningCalls.ts'
import { lowerOrganisationCalls } from './lowerOrganisationCalls.ts'
import { memberCalls } from './memberCalls.ts'
import { spaceCalls } from './spaceCalls.ts'
import { seedSpaces } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { spaces: ReturnType<typeof seedSpaces> }
}

export const spaces: Area = {
  starts: [joiningCalls, lowerOrganisationCalls, memberCalls, spaceCalls],
  seed: (api, demo) => { demo.spaces = seedSpaces(api) },
}
