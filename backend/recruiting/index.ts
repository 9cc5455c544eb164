/*
 * Gathers the recruiting calls into one Area, together with followRepresentatives, which concerns
 * representatives.
 */
import type { Area } from '../core/area.ts'
import { recruitmentCalls } from './recruitmentCalls.ts'
import { followRepresentatives } from './recruitments.ts'
import { replyCalls } from './replyCalls.ts'

export const recruiting: Area = [recruitmentCalls, replyCalls, followRepresentatives]
