import type { Area } from '../core/area.ts'
import { contractChannels } from './channel.ts'
import { coediting } from './coediting.ts'
import { endAmendmentsInTime } from './confirmations.ts'
import { contractCalls } from './contractCalls.ts'
import { memberCalls } from './memberCalls.ts'
import { moduleCalls } from './moduleCalls.ts'
import { signingProvider } from './provider.ts'
import { seedContracts } from './seed.ts'
import { signingCalls } from './signingCalls.ts'
import { startCalls } from './startCalls.ts'

declare module '../core/area.ts' {
  interface Demo { contracts: ReturnType<typeof seedContracts> }
}

export const contracts: Area = {
  starts: [contractCalls, startCalls, moduleCalls, memberCalls, signingCalls, coediting, contractChannels, endAmendmentsInTime, signingProvider],
  seed: (api, demo) => { demo.contracts = seedContracts(api, demo) },
}
