import { MAX_CHECKERS } from '@/api/stage'
import type { ChosenUser } from '@/api/task'
import { read } from '../core/read.ts'

/** The input that the calls about stages and those about tasks share. */

export const span = { startTime: read.optional(read.time), endTime: read.optional(read.time) }

const person = read.object({ userId: read.id })
export const people = read.list(person)
export const checkers = people.max(MAX_CHECKERS, `最多选${MAX_CHECKERS}名验收人`)

export const idsOf = (chosen: ChosenUser[]): number[] => [...new Set(chosen.map(({ userId }) => userId))]
