import type { Area } from '../core/area.ts'
import { noticeCalls } from './noticeCalls.ts'
import { todoCalls } from './todoCalls.ts'
import { endTodosOnLeaving } from './todos.ts'

export const notices: Area = [noticeCalls, todoCalls, endTodosOnLeaving]
