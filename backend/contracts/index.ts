import type { Area } from '../core/area.ts'
import { coeditingCalls } from './coeditingCalls.ts'
import { contractCalls } from './contractCalls.ts'
import { initiateCalls } from './initiateCalls.ts'
import { seedContracts } from './seed.ts'

export const contracts: Area = {
  starts: [coeditingCalls, contractCalls, initiateCalls],
  seed: seedContracts,
}
