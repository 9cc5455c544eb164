import type { Area } from '../core/area.ts'
import { endAmendmentsInTime } from './amendments.ts'
import { contractChannels } from './channel.ts'
import { contractCalls } from './contractCalls.ts'
import { moduleCalls } from './moduleCalls.ts'
import { signingProvider } from './provider.ts'
import { signingCalls } from './signingCalls.ts'
import { startCalls } from './startCalls.ts'
import { followRenaming } from './startContract.ts'
import { templateCalls } from './templates.ts'

export const signing: Area = [
  contractCalls,
  startCalls,
  followRenaming,
  moduleCalls,
  templateCalls,
  signingCalls,
  contractChannels,
  endAmendmentsInTime,
  signingProvider,
]
