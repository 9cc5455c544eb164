import type { Area } from '../core/area.ts'
import { lowerOrganisationCalls } from './lowerOrganisationCalls.ts'
import { spaceCalls } from './spaceCalls.ts'
import { workUnitCalls } from './workUnitCalls.ts'

export const founding: Area = [spaceCalls, workUnitCalls, lowerOrganisationCalls]
