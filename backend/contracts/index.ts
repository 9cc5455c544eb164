/*
 * Collects memberCalls, followLeavers and coediting into one array, exported as the contracts
 * Area.
 */
import type { Area } from '../core/area.ts'
import { coediting } from './coediting.ts'
import { followLeavers } from './leavers.ts'
import { memberCalls } from './memberCalls.ts'

export const contracts: Area = [memberCalls, followLeavers, coediting]
