import type { Area } from '../core/area.ts'
import { coediting } from './coediting.ts'
import { followLeavers } from './leavers.ts'
import { memberCalls } from './memberCalls.ts'

/** Contracts, their people, and the room in which they write together. What they write, and how they sign it, stands in `signing`. */
export const contracts: Area = [memberCalls, followLeavers, coediting]
