import type { Area } from '../core/area.ts'
import { addressBookCalls } from './addressBookCalls.ts'
import { ownChannelGroups } from './channels.ts'
import { identityCalls } from './identityCalls.ts'
import { followSpaces } from './joining.ts'
import { joiningCalls } from './joiningCalls.ts'
import { followCancellations } from './memberships.ts'
import { treeCalls } from './treeCalls.ts'

export const spaces: Area = [ownChannelGroups, treeCalls, identityCalls, joiningCalls, followSpaces, followCancellations, addressBookCalls]
