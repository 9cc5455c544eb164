import type { Area } from '../core/area.ts'
import { addressBookCalls } from './addressBookCalls.ts'
import { cardCalls } from './cardCalls.ts'
import { ownChannelGroups } from './channels.ts'
import { enterpriseCalls } from './enterpriseCalls.ts'
import { identityCalls } from './identityCalls.ts'
import { joiningCalls } from './joiningCalls.ts'
import { lowerOrganisationCalls } from './lowerOrganisationCalls.ts'
import { memberCalls } from './memberCalls.ts'
import { followCancellations } from './memberships.ts'
import { spaceCalls } from './spaceCalls.ts'
import { treeCalls } from './treeCalls.ts'
import { workUnitCalls } from './workUnitCalls.ts'

export const spaces: Area = [
  ownChannelGroups,
  spaceCalls,
  treeCalls,
  cardCalls,
  identityCalls,
  joiningCalls,
  memberCalls,
  followCancellations,
  enterpriseCalls,
  addressBookCalls,
  lowerOrganisationCalls,
  workUnitCalls,
]
