import type { Area } from '../core/area.ts'
import { friendCalls } from './friendCalls.ts'
import { requestCalls } from './requestCalls.ts'
import { followCancellations } from './requests.ts'

export const contacts: Area = [friendCalls, requestCalls, followCancellations]
