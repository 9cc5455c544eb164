import type { Area } from '../core/area.ts'
import { groupCalls } from './groupCalls.ts'
import { historyCalls } from './historyCalls.ts'
import { followCancellations } from './quitting.ts'
import { readCalls } from './readCalls.ts'
import { sendCalls } from './sendCalls.ts'
import { serviceCalls } from './serviceCalls.ts'
import { talkCalls } from './talkCalls.ts'

export const chats: Area = [groupCalls, historyCalls, readCalls, sendCalls, serviceCalls, talkCalls, followCancellations]
