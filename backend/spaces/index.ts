import type { Area } from '../core/area.ts'
import { addressBookCalls } from './addressBookCalls.ts'
import { ownChannelGroups } from './channels.ts'
import { identityCalls } from './identityCalls.ts'
import { joiningCalls } from './joiningCalls.ts'
import { followCancellations } from './memberships.ts'
import { treeCalls } from './treeCalls.ts'

export const spaces: Area = [ownChannelGroups, treeCalls, identityCalls, joiningCalls, followCancellations, addressBookCalls]
