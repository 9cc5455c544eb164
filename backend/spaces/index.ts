import type { Area } from '../core/area.ts'
import { addressBookCalls } from './addressBookCalls.ts'
import { ownChannelGroups } from './channels.ts'
import { identityCalls } from './identityCalls.ts'
import { joiningCalls } from './joiningCalls.ts'
import { followCancellations } from './memberships.ts'
import { treeCalls } from './treeCalls.ts'

/** Spaces, their nodes, and how people come in and leave. What shows or founds them with the help of contracts and tools stands in `spaceInfo`, `members` and `founding`. */
export const spaces: Area = [ownChannelGroups, treeCalls, identityCalls, joiningCalls, followCancellations, addressBookCalls]
