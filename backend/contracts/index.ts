import type { Area } from '../core/area.ts'
import { contractChannels } from './channel.ts'
import { coediting } from './coediting.ts'
import { endAmendmentsInTime } from './confirmations.ts'
import { contractCalls } from './contractCalls.ts'
import { followLeavers } from './leavers.ts'
import { memberCalls } from './memberCalls.ts'
import { moduleCalls } from './moduleCalls.ts'
import { signingProvider } from './provider.ts'
import { signingCalls } from './signingCalls.ts'
import { startCalls } from './startCalls.ts'
import { followRenaming } from './startContract.ts'
import { seedTextTemplates, templateCalls } from './templates.ts'

export const contracts: Area = [
  contractCalls,
  startCalls,
  followRenaming,
  moduleCalls,
  templateCalls,
  memberCalls,
  followLeavers,
  signingCalls,
  coediting,
  contractChannels,
  endAmendmentsInTime,
  signingProvider,
]
