import type { Area } from '../core/area.ts'
import { candidateCalls } from './candidateCalls.ts'
import { cancelOutdatedInvitations } from './invitations.ts'
import { inviteCalls } from './inviteCalls.ts'

export const invitations: Area = [candidateCalls, inviteCalls, cancelOutdatedInvitations]
