/*
 * Gathers the calls on rules, ratios and holders into one Area.
 */
import type { Area } from '../core/area.ts'
import { holderCalls } from './holderCalls.ts'
import { ratioCalls } from './ratioCalls.ts'
import { ruleCalls } from './ruleCalls.ts'

export const positions: Area = [ruleCalls, ratioCalls, holderCalls]
