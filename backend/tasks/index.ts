import type { Area } from '../core/area.ts'
import { taskCalls } from './taskCalls.ts'

export const tasks: Area = {
  starts: [taskCalls],
}
