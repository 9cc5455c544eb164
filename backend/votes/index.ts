import type { Area } from '../core/area.ts'
import { followRoleVotes } from './roleChanges.ts'
import { seedRoleVotes } from './seed.ts'
import { voteCalls } from './voteCalls.ts'
import { dropLeaversBallots, endVotesOnTime } from './votes.ts'

declare module '../core/area.ts' {
  interface Demo { votes: ReturnType<typeof seedRoleVotes> }
}

export const votes: Area = {
  starts: [voteCalls, endVotesOnTime, dropLeaversBallots, followRoleVotes],
  seed: (api, demo) => { demo.votes = seedRoleVotes(api, demo) },
}
