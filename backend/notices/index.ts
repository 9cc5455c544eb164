/*
 * Joins the calls for notices and to-dos into one area.
 */
import type { Area } from '../core/area.ts'
import { noticeCalls } from './noticeCalls.ts'
import { todoCalls } from './todoCalls.ts'

export const notices: Area = [noticeCalls, todoCalls]
