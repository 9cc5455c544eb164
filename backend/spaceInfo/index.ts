import type { Area } from '../core/area.ts'
import { bulletinCalls } from './bulletinCalls.ts'
import { cardCalls } from './cardCalls.ts'
import { enterpriseCalls } from './enterpriseCalls.ts'
import { infoCalls } from './infoCalls.ts'
import { ownSpaceCalls } from './ownSpaceCalls.ts'

export const spaceInfo: Area = [ownSpaceCalls, cardCalls, infoCalls, bulletinCalls, enterpriseCalls]
