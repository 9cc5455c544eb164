import type { Area } from '../core/area.ts'
import { recruitmentCalls } from './recruitmentCalls.ts'
import { replyCalls } from './replyCalls.ts'
import { seedRecruiting } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { recruiting: ReturnType<typeof seedRecruiting> }
}

/** The invitations by which organisations and projects look for people and partners, and the contracts that replies open. */
export const recruiting: Area = {
  starts: [recruitmentCalls, replyCalls],
  seed: (api, demo) => { demo.recruiting = seedRecruiting(api, demo) },
}
