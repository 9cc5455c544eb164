/*
 * Gathers the functions that set up stages, tasks and groups into one list; the last two subscribe
 * to contract and membership events instead of answering calls.
 */
import type { Area } from '../core/area.ts'
import { acceptanceCalls } from './acceptanceCalls.ts'
import { boardCalls } from './boardCalls.ts'
import { followContracts, followMembers } from './following.ts'
import { groupCalls } from './groupCalls.ts'
import { stageCalls } from './stageCalls.ts'
import { contractTaskCalls, taskCalls } from './taskCalls.ts'
import { workCalls } from './workCalls.ts'

export const tasks: Area = [stageCalls, taskCalls, contractTaskCalls, workCalls, acceptanceCalls, boardCalls, groupCalls, followContracts, followMembers]
