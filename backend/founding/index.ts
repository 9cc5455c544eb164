import type { Area } from '../core/area.ts'
import { lowerOrganisationCalls } from './lowerOrganisationCalls.ts'
import { spaceCalls } from './spaceCalls.ts'
import { workUnitCalls } from './workUnitCalls.ts'

/** New spaces, and the work units and lower organisations that haven't signed with the node above them yet. */
export const founding: Area = [spaceCalls, workUnitCalls, lowerOrganisationCalls]
