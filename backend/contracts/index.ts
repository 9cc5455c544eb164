import type { Area } from '../core/area.ts'
import { coeditingCalls } from './coeditingCalls.ts'
import { contractCalls } from './contractCalls.ts'

export const contracts: Area = {
  starts: [coeditingCalls, contractCalls],
}
