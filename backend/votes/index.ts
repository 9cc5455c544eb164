import type { Area } from '../core/area.ts'
import { followRoleVotes } from './roleChanges.ts'
import { voteCalls } from './voteCalls.ts'
import { dropFormerVoters, endVotesOnTime } from './votes.ts'

export const votes: Area = [voteCalls, endVotesOnTime, followRoleVotes, dropFormerVoters]
