/*
 * Gathers the tool calls into one area of the back end.
 */
import type { Area } from '../core/area.ts'
import { toolCalls } from './toolCalls.ts'

export const tools: Area = [toolCalls]
