import type { Area } from '../core/area.ts'
import { recruitmentCalls } from './recruitmentCalls.ts'
import { replyCalls } from './replyCalls.ts'

/** The invitations by which organisations and projects look for people and partners, and the contracts that replies open. */
export const recruiting: Area = [recruitmentCalls, replyCalls]
